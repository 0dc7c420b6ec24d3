// The objects of one match and those who see them. For the server's side only.
#pragma once
#include "Engine/Net/NetServer.h"

namespace eng {
NetPlace placeOf(const SceneObject& object);

class NetMatch {
 public:
  NetMatch(const Guid& id, std::size_t number) : id(id), number(number) {}
  void noteChange(NetObject& object) { changed.push_back(&object); }
  void writeSpawn(Writer& w, const NetObject& object) const;
  void writeState(Writer& w, const NetObject& object) const;
  void writeChanges(bool lazyToo);  // of all noted objects, into the stream
  void enter(NetObject& object);
  void leave(NetObject& object);
  void show(NetConnection& to);  // spawns and first states of all objects
  void hide(NetConnection& from);
  bool empty() const { return objects.empty() && watchers.empty(); }

  const Guid id;
  const std::size_t number;         // spreads the ticks of the matches
  std::vector<NetObject*> objects;  // in the order in which they were spawned
  std::vector<NetConnection*> watchers;
  std::vector<NetObject*> changed;
  Writer stream;
  std::size_t hostFrom = 0;  // what a host's own client has not got begins there
  double nextTick = 0, nextLazy = 0;
};
}  // namespace eng
