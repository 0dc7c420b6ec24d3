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
      : first_(list ? list->data() : nullptr), end_(list ? list->data() + list->size() : nullptr) {}
  explicit Present(List<Optional<T>>&&) = delete;  // it would end before the walk does

  class Iterator {
   public:
    Iterator(const Optional<T>* at, const Optional<T>* end) : at_(at), end_(end) { Skip(); }
    const T& operator*() const { return **at_; }
    Iterator& operator++() {
      ++at_;
      Skip();
      return *this;
    }
    bool operator==(const Iterator& other) const { return at_ == other.at_; }

   private:
    void Skip() {
      while (at_ != end_ && !*at_)
        ++at_;
    }
    const Optional<T>*at_, *end_;
  };
  Iterator begin() const { return {first_, end_}; }
  Iterator end() const { return {end_, end_}; }

 private:
  const Optional<T>*first_, *end_;
};
}  // namespace Quarnel::Api
