/*
 * Splits a message at its first colon into the event's type and its JSON, and reads the JSON as
 * the record that belongs to the type. Standard exceptions on the way are caught and logged in
 * `Map`, so an unreadable message yields no event instead of breaking off the reader's loop. A new
 * type that carries data needs its own case in `ReadDataFromString`, or its messages end in that
 * log.
 */
#include "Api/Client/UserEventTransformer.h"

namespace Quarnel::Api::UserEventTransformer {
eng::Shared<UserEvent> Map(const eng::HttpEvent& message) {
  if (!message.name.empty() || message.data.empty())
    return {};
  // "tank:{...}" splits at 4, and later colons stay in the JSON. Without a colon, as in
  // "connected", the whole text is the type and `Data` isn't set.
  const std::size_t colon = std::min(message.data.find(':'), message.data.size());
  try {
    UserEvent event{.Event = FromWireText<UserEventType>(message.data.substr(0, colon))};
    if (colon < message.data.size())
      event.Data = ReadDataFromString(event.Event, message.data.substr(colon + 1));
    return event;
  } catch (const std::exception& e) {
    eng::logError("An event of the user's stream can't be read: {}", e.what());
    return {};
  }
}
// The pointer only lets the compiler deduce the variant's types; it is never read, so null will
// do.
template <class... P>
static std::string NamesOf(const std::variant<P...>*) {
  std::string names;
  ((names += (names.empty() ? "" : ", ") + P::Table().Name()), ...);
  return names;
}
Optional<UserEventData> ReadDataFromString(UserEventType eventType, const std::string& data) {
  // Nothing after the colon, as in "tank:", means no data rather than bad JSON.
  if (data.empty())
    return {};
  switch (eventType) {
    case UserEventType::Matchmaking: return FromJson<UserEventDataMatchmaking>(data);
    case UserEventType::Tank: return FromJson<UserEventDataTank>(data);
    case UserEventType::User: return FromJson<UserEventDataUser>(data);
    case UserEventType::Logout: return FromJson<UserEventDataLogout>(data);
    case UserEventType::Friend: return FromJson<UserEventDataFriend>(data);
    case UserEventType::OtherProfile: return FromJson<UserEventDataOtherProfile>(data);
    case UserEventType::Group: return FromJson<UserEventDataGroup>(data);
    case UserEventType::GroupInvite: return FromJson<UserEventDataGroupInvite>(data);
    case UserEventType::GroupMember: return FromJson<UserEventDataGroupMember>(data);
    case UserEventType::GroupOffer: return FromJson<UserEventDataGroupOffer>(data);
    case UserEventType::Notification: return FromJson<UserEventDataNotification>(data);
    case UserEventType::Store: return FromJson<UserEventDataStore>(data);
    default:
      throw std::invalid_argument("Invalid instance found. Must be the following types: " +
                                  NamesOf(static_cast<const UserEventData*>(nullptr)));
  }
}
}  // namespace Quarnel::Api::UserEventTransformer
