#include "Engine/Net/NetObject.h"
#include <algorithm>
#include <map>
#include "Engine/Net/NetClass.h"
#include "Engine/Net/NetClient.h"
#include "Engine/Net/NetMatch.h"
#include "Engine/Net/NetServer.h"
#include "Engine/Scene/Describe.h"

namespace eng {
CLASS(NetObject, Component) {}

// The replicated fields of new instances: taken from the pool again, an instance begins with them.
class FirstStates {
 public:
  std::map<const Template*, std::vector<std::uint8_t>> byTemplate;
};

NetObject::~NetObject() = default;
void NetObject::created() {
  completeNetClasses();
  for (NetComponent* c : object().allBelow<NetComponent>())
    if (!c->net_) {
      c->net_ = this;
      c->index_ = static_cast<std::uint8_t>(components_.size());
      components_.push_back(c);
    }
  if (components_.size() > 32)
    throw std::logic_error("an object can have 32 replicated components, not " + std::to_string(components_.size()));
  auto [state, isNew] = the<FirstStates>().byTemplate.emplace(object().madeFrom(), std::vector<std::uint8_t>());
  if (!isNew)
    return;
  Writer w;
  for (NetComponent* c : components_)
    c->writeState(w);
  state->second = std::move(w.bytes);
}
void NetObject::reused() {
  auto& states = the<FirstStates>().byTemplate;
  if (auto state = states.find(object().madeFrom()); state != states.end()) {
    Reader r(state->second);
    for (NetComponent* c : components_)
      c->readState(r, false);
  }
}
void NetObject::destroyed() {
  if (onServer_)
    the<NetServer>().unspawn(*this);
  else if (netId_)
    the<NetClient>().forget(*this);
}
bool NetObject::isOwnedHere() const { return netId_ && owner_ != kNoOwner && owner_ == the<NetClient>().number(); }
void NetObject::setMatchId(const Guid& id) {
  if (std::exchange(matchId_, id) != id && onServer_)
    the<NetServer>().moveToMatch(*this);
}
void NetObject::noteChange(std::uint32_t components) {
  changedComponents_ |= components;
  if (!std::exchange(changed_, true))
    match_->noteChange(*this);
}

// ---- the table: open addressing, so that a steady state needs no memory
// Objects that live long often have ids that follow one another. In a row, all later ones would search past them.
static std::size_t scattered(std::uint32_t id) { return id * 2654435769u >> 8; }
std::size_t NetTable::placeOf(std::uint32_t id) const {
  const std::size_t mask = slots_.size() - 1;
  std::size_t i = scattered(id) & mask;
  while (slots_[i] && slots_[i]->netId() != id)
    i = (i + 1) & mask;
  return i;
}
NetObject* NetTable::find(std::uint32_t id) const { return id ? slots_[placeOf(id)] : nullptr; }
void NetTable::add(NetObject& object) {
  if (++count_ * 2 > slots_.size()) {
    auto old = std::exchange(slots_, std::vector<NetObject*>(slots_.size() * 2));
    for (NetObject* o : old)
      if (o)
        slots_[placeOf(o->netId())] = o;
  }
  slots_[placeOf(object.netId())] = &object;
}
void NetTable::remove(std::uint32_t id) {
  const std::size_t mask = slots_.size() - 1;
  std::size_t hole = placeOf(id);
  if (!slots_[hole])
    return;
  slots_[hole] = nullptr;
  --count_;
  for (std::size_t i = (hole + 1) & mask; slots_[i]; i = (i + 1) & mask)  // close the gap for those who were pushed on
    if (((i - scattered(slots_[i]->netId())) & mask) >= ((i - hole) & mask)) {
      slots_[hole] = std::exchange(slots_[i], nullptr);
      hole = i;
    }
}
std::vector<NetObject*> NetTable::all() const {
  std::vector<NetObject*> all;
  std::ranges::copy_if(slots_, std::back_inserter(all), [](NetObject* o) { return o; });
  std::ranges::sort(all, {}, &NetObject::netId);
  return all;
}
}  // namespace eng
