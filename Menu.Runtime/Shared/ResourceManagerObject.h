#pragma once
#include "Common/Resource/ResourceManager.h"
#include "Engine/Scene/ClassInfo.h"

namespace Quarnel::Menu {
class ResourceManagerObject final : public Common::IResourceManagerObject {  // the one that all screens use
  DESCRIBED(ResourceManagerObject)
 public:
  Common::IResourceManager& Instance() const override { return Common::ResourceManager::Instance(); }
};
}  // namespace Quarnel::Menu
