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

// All items of a list that comes in pages of this size: `ask(page, size)` requests one. When the list has changed
// between two pages, an item may have moved to one that was read before: then all are read again.
template <class Item, class Ask>
Task<std::vector<Item>> ReadPages(int size, Ask ask) {
  for (int tries = 1;; ++tries) {
    std::vector<Item> items;
    std::set<Text> ids;
    int total = 0;  // as the first page tells it
    for (int page = 0;; ++page) {
      const auto reply = co_await ask(page, size);
      total = page == 0 ? reply->TotalSize : total;
      const std::size_t known = ids.size();
      for (const Item& item : Present(reply->Content)) {
        items.push_back(item);
        ids.insert(IdOf(item));
      }
      const bool isLast = !reply->Content || reply->Content->size() < static_cast<std::size_t>(size);
      const bool isWhole = reply->TotalSize == total && std::ssize(ids) >= total;
      if (isLast ? isWhole || tries == 3 : ids.size() == known)  // a full page with nothing new would come for ever
        co_return items;
      if (isLast)
        break;
    }
  }
}
}  // namespace Quarnel::Client::UserProfileDtoUtils
