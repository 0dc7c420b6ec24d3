/*
 * Makes sample tanks by repeating the pictures found on disk and computing the other values from
 * the index, so the same folder gives the same tanks each time. Without a readable picture the
 * result is empty, whatever the count.
 */
#include "Apps/Gallery/Tanks.h"
#include <filesystem>
#include "Engine/Application/Files.h"
#include "Engine/Draw/Bitmap.h"

namespace Gallery {
std::vector<Tank> someTanks(int count) {
  std::vector<Tank> kinds;
  const auto folder = eng::besideProgram("Resources/images/tanks/generated");
  for (const char* rarity : {"common", "rare", "legendary"}) {
    std::vector<std::filesystem::path> numbers(std::filesystem::directory_iterator(folder / rarity), {});
    // A directory is listed in no fixed order; sorting keeps the result the same from run to run.
    std::ranges::sort(numbers);
    for (const auto& path : numbers)
      if (const auto bytes = eng::readFile(path / "half.png"))
        if (const auto bitmap = eng::decodePicture(*bytes))
          kinds.push_back({.rarity = rarity,
                           .number = path.filename(),
                           .picture = std::make_shared<eng::Sprite>(eng::Sprite::whole(bitmap))});
  }
  std::vector<Tank> all;
  for (int i = 0; i < count && !kinds.empty(); ++i) {
    // Steps of 7 mix the kinds: with 30 of them, the indices run 0, 7, 14, 21, 28, 5.
    Tank& tank = all.emplace_back(kinds[static_cast<std::size_t>(i * 7) % kinds.size()]);
    // The running number keeps copies of one kind apart, which Depot needs to sell just one.
    tank.number += fmt::format("-{}", i + 1);
    tank.level = 1 + i * 5 % 12;
    // Stays within 31 and 100: for i = 6, 78 % 70 is 8, which leaves 92.
    tank.wear = 100 - i * 13 % 70;
    tank.fuel = 10 - i % 9;
  }
  return all;
}
}  // namespace Gallery
