// Shared by the lists of other players.
#pragma once
#include <set>
#include "Client/AbstractSystem.h"

namespace Quarnel::Client::UserProfileDtoUtils {
// The profile with what the event tells of it.
UserProfileDto Merge(UserProfileDto profile, const UserEventDataOtherProfile& event);

// The id of the player of whom a relationship, a member or an invitation tells; none when it lacks.
Text IdOf(const auto& item) { return item.User ? item.User->UniqueId : Text(); }
inline Text IdOf(const TankDto& tank) { return tank.UniqueId; }

// The list's item of the player whom the event is about, changed by it; none when it changes nothing.
template <class Item>
Shared<Item> ChangedItem(const eng::DictionaryView<std::string, Shared<Item>>& list,
                         const UserEventDataOtherProfile& event) {
  const auto known = event.UniqueId ? list[*event.UniqueId] : nullptr;
  if (!known)
    return nullptr;
  Item changed = *known;  // with the time from which an invitation counts down
  changed.User = Merge(*known->User, event);
  return changed == *known ? nullptr : Shared(std::move(changed));
}

// All items of a list that comes in pages of this size: `ask(page, size)` requests one.
template <class Item, class Ask>
Task<std::vector<Item>> ReadPages(int size, Ask ask) {
  std::vector<Item> items;
  std::set<Text> ids;
  for (int page = 0;; ++page) {
    const auto reply = co_await ask(page, size);
    const std::size_t known = ids.size();
    for (const Item& item : Present(reply->Content)) {
      items.push_back(item);
      ids.insert(IdOf(item));
    }
    const bool isLast = !reply->Content || reply->Content->size() < static_cast<std::size_t>(size);
    if (isLast || ids.size() == known)  // a page that brings nothing new would come again for ever
      co_return items;
  }
}
}  // namespace Quarnel::Client::UserProfileDtoUtils
