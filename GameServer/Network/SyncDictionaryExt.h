#pragma once
#include "Engine/Net/SyncCollections.h"

namespace Quarnel::GameServer {
// A replicated dictionary that keeps its entries when its object leaves the network.
template <class K, class V>
class SyncDictionaryExt final : public eng::SyncDictionary<K, V> {
  void reset() override {}
};
}  // namespace Quarnel::GameServer
