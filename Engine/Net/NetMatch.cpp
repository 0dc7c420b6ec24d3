#include "Engine/Net/NetMatch.h"
#include <algorithm>
#include "Engine/Net/NetClass.h"
#include "Engine/Scene/Template.h"

namespace eng {
NetPlace placeOf(const SceneObject& object) { return {object.worldPosition(), object.worldAngle(), object.scale}; }
void NetMatch::writeSpawn(Writer& w, const NetObject& o) const {
  const SceneObject& object = o.object();
  writeMessage(w, NetSpawn{o.netId(), object.madeFrom()->id, o.owner(), placeOf(object)});
}
void NetMatch::writeState(Writer& w, const NetObject& o) const {
  writeMessage(w, NetState{o.netId()});
  for (const NetComponent* c : o.components())
    c->writeState(w);
}
void NetMatch::writeChanges(bool lazyToo) {
  std::size_t kept = 0;
  for (NetObject* o : changed) {
    std::uint32_t sends = 0, waits = 0;
    eachBit(o->changedComponents_, [&](std::size_t i) {
      const NetComponent* c = o->components_[i];
      const bool now = o->fresh_ || lazyToo || c->hasChangesBeside(c->type().net->lazy);
      (now ? sends : waits) |= 1u << i;
    });
    if (!watchers.empty() && o->fresh_)
      writeState(stream, *o);
    else if (!watchers.empty() && sends)
      writeMessage(stream, NetChanges{o->netId(), sends});
    eachBit(sends, [&](std::size_t i) {
      if (!watchers.empty() && !o->fresh_)
        o->components_[i]->writeChanges(stream);
      o->components_[i]->forgetChanges();
    });
    o->fresh_ = false;
    o->changedComponents_ = waits;
    o->changed_ = waits;
    if (waits)
      changed[kept++] = o;
  }
  changed.resize(kept);
}

void NetMatch::enter(NetObject& o) {
  objects.insert(std::ranges::upper_bound(objects, o.netId(), {}, &NetObject::netId), &o);
  o.match_ = this;
  writeSpawn(stream, o);
  o.fresh_ = true;
  o.noteChange();
}
void NetMatch::leave(NetObject& o) {
  writeMessage(stream, NetUnspawn{o.netId()});
  std::erase(objects, &o);
  if (std::exchange(o.changed_, false))
    std::erase(changed, &o);
  o.fresh_ = false;
  o.match_ = nullptr;
}
void NetMatch::show(NetConnection& to) {
  for (const NetObject* o : objects)
    writeSpawn(to.own_, *o);
  for (const NetObject* o : objects)
    writeState(to.own_, *o);
  to.from_ = stream.size();
  watchers.push_back(&to);
}
void NetMatch::hide(NetConnection& from) {
  Writer& w = from.ordered();
  for (const NetObject* o : objects)
    writeMessage(w, NetUnspawn{o->netId()});
  from.from_ = 0;
  std::erase(watchers, &from);
}
}  // namespace eng
