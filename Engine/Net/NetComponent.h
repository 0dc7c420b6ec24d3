// A component that the server replicates to the clients. Its replicated fields and calls are members:
//
//   class Tank : public eng::NetComponent {
//     DESCRIBED(Tank)
//     eng::Sync<int> armour = 100;        // `armour = 50;` on the server reaches all clients
//     eng::Command<int> UseSlot;          // `UseSlot(1)` on the owner's client runs useSlot(1) on the server
//     eng::ClientCall<> OnShot;           // `OnShot()` on the server runs on all clients that see the object
//   };
//
// The source file describes them in the order in which they travel, see Engine/Net/Describe.h.
#pragma once
#include "Engine/Net/SyncCollections.h"
#include "Engine/Scene/Component.h"

namespace eng {
class NetClient;
class NetObject;
class NetServer;
struct NetCall;

class NetComponent : public Component {
 public:
  static const ClassInfo& info();
  NetObject* net() const { return net_; }  // the replicated object to which it belongs; none in a template without one
  std::uint32_t netId() const;             // 0 while the object is not spawned
  std::uint8_t netIndex() const { return index_; }  // among the replicated components of its object

  bool isServer() const;      // this process runs the server, and the object is spawned there
  bool isClient() const;      // this process runs a client; on a host both are true
  bool isClientOnly() const;  // it runs no server
  bool isOwned() const;       // this client steers the object
  bool isStartedOnClient() const;

  void writeState(Writer& w) const;
  void readState(Reader& r, bool callHooks);
  void writeChanges(Writer& w) const;
  void readChanges(Reader& r);
  bool hasChangesBeside(std::uint64_t fields) const { return changed_ & ~fields || changedCollections_; }
  void forgetChanges();
  void resetCollections();

 protected:
  // Fields set on the lines after the spawn belong to the first state, which all clients have read before any of these.
  virtual void startedOnServer() {}
  virtual void stoppedOnServer() {}
  virtual void startedOnClient() {}
  virtual void stoppedOnClient() {}  // before the object is destroyed or goes back to its pool
  virtual void becameOwned() {}      // this client steers the object from now on
  virtual void stoppedBeingOwned() {}

 private:
  friend class NetClient;
  friend class NetObject;
  friend class NetServer;
  friend class NetMember;
  template <class S>
  friend struct Describer;
  static void prepareMembers(Component& component);
  void fieldChanged(std::uint8_t bit, const void* before, const void* now);
  void collectionChanged(std::uint8_t index);
  void call(std::uint8_t index, const Writer& arguments);
  const NetClass& netClass() const { return *type().net; }

  NetObject* net_ = nullptr;
  std::uint64_t changed_ = 0, changedCollections_ = 0, runningHooks_ = 0;
  std::uint8_t index_ = 0;
};
}  // namespace eng
