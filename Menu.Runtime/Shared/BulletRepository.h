// The bullets that boosters give: what they are called and how they look.
#pragma once
#include <optional>
#include <string>
#include <vector>
#include "Api/Records/Enumerations.h"
#include "Engine/Scene/ClassInfo.h"

namespace Quarnel::Menu {
struct BulletInfo {
  std::string name;
  Api::BoosterType type;
  std::string icon;  // the name of a picture
};

class BulletRepository {
  DESCRIBED(BulletRepository)
 public:
  std::optional<BulletInfo> GetBulletByType(Api::BoosterType type) const;

 private:
  std::vector<std::string> names, icons;  // in the order of the types, from ImproveDamage
};
}  // namespace Quarnel::Menu
