// Live events of the signed-in player's world.
#pragma once
#include <variant>
#include "Api/Records/UserEventData.h"

namespace Quarnel::Api {
// In this order FromJson tries them.
using UserEventData = std::variant<UserEventDataFriend, UserEventDataGroup, UserEventDataGroupInvite,
                                   UserEventDataGroupMember, UserEventDataGroupOffer, UserEventDataLogout,
                                   UserEventDataMatchmaking, UserEventDataNewConnection, UserEventDataNotification,
                                   UserEventDataOtherProfile, UserEventDataStore, UserEventDataTank, UserEventDataUser>;

struct UserEvent {
  RECORD;
  UserEventType Event{};
  Optional<UserEventData> Data;
};

// The event's payload, if it is a P.
template <class P>
const P* Payload(const UserEvent& event) {
  return event.Data ? std::get_if<P>(&*event.Data) : nullptr;
}

// The payload alone, compact.
std::string ToJson(const UserEventData& data, JsonMode mode = JsonMode::Strict);
// The first kind of payload that has all the members of the text; nothing for an empty text.
Optional<UserEventData> UserEventDataFromJson(std::string_view text);
}  // namespace Quarnel::Api
