// The identity of a replicated object. A template whose components are replicated has `<NetObject/>` on its root;
// another object with one of its own may stand below it.
#pragma once
#include <vector>
#include "Engine/Base/Guid.h"
#include "Engine/Net/NetComponent.h"

namespace eng {
class NetMatch;
class NetServer;
class NetClient;

class NetObject final : public Component {
  DESCRIBED(NetObject)
 public:
  ~NetObject() override;
  std::uint32_t netId() const { return netId_; }  // new for each spawn; 0 while it is not spawned
  const std::vector<NetComponent*>& components() const { return components_; }  // in the template's order
  NetComponent* component(std::size_t index) const { return index < components_.size() ? components_[index] : nullptr; }

  // Only players whose own object has the same id see this one. An empty id is seen by nobody but a host.
  const Guid& matchId() const { return matchId_; }
  void setMatchId(const Guid& id);

  bool isOnServer() const { return onServer_; }
  bool isStartedOnClient() const { return startedOnClient_; }
  bool isOwnedHere() const;
  std::uint32_t owner() const { return owner_; }  // the number of a connection, or kNoOwner
  static constexpr std::uint32_t kNoOwner = ~0u;

  void noteChange(std::uint32_t components = 0);  // a bit for each. On the server: something waits for the next tick

 protected:
  void created() override;
  void reused() override;
  void destroyed() override;

 private:
  friend class NetServer;
  friend class NetClient;
  friend class NetMatch;
  std::vector<NetComponent*> components_;
  Guid matchId_;
  NetMatch* match_ = nullptr;  // on the server, while it is spawned
  std::uint32_t netId_ = 0, owner_ = kNoOwner;
  std::uint32_t changedComponents_ = 0;  // to look only at these
  bool onServer_ = false, startedOnClient_ = false, knowsItIsOwned_ = false;
  bool changed_ = false, fresh_ = false;  // noted in its match; its first state is still to be sent
};

// All replicated objects that this engine knows, by their ids. A host has one table for both sides.
class NetTable {
 public:
  NetObject* find(std::uint32_t id) const;
  void add(NetObject& object);
  void remove(std::uint32_t id);
  std::vector<NetObject*> all() const;  // in the order in which they were spawned
  std::size_t size() const { return count_; }

 private:
  std::size_t placeOf(std::uint32_t id) const;  // of the id, or the free one where it would go
  std::vector<NetObject*> slots_ = std::vector<NetObject*>(64);
  std::size_t count_ = 0;
};
}  // namespace eng
