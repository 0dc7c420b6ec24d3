// Walks over the items of a list that are there; there may be no list at all.
//
//   for (const TankDto& tank : Present(page.Content))
#pragma once
#include "Api/Records/Record.h"

namespace Quarnel::Api {
template <class T>
class Present {
 public:
  explicit Present(const List<Optional<T>>& list)
      : _first(list ? list->data() : nullptr), _end(list ? list->data() + list->size() : nullptr) {}
  explicit Present(List<Optional<T>>&&) = delete;  // it would end before the walk does

  class Iterator {
   public:
    Iterator(const Optional<T>* at, const Optional<T>* end) : _at(at), _end(end) { Skip(); }
    const T& operator*() const { return **_at; }
    Iterator& operator++() {
      ++_at;
      Skip();
      return *this;
    }
    bool operator==(const Iterator& other) const { return _at == other._at; }

   private:
    void Skip() {
      while (_at != _end && !*_at)
        ++_at;
    }
    const Optional<T>*_at, *_end;
  };
  Iterator begin() const { return {_first, _end}; }
  Iterator end() const { return {_end, _end}; }

 private:
  const Optional<T>*_first, *_end;
};
}  // namespace Quarnel::Api
