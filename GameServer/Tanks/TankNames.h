#pragma once
#include <array>
#include <string>

namespace Quarnel::GameServer {
struct TankNames {  // for tanks without a player's own name
  static constexpr std::array Names{"Смычок",   "Огурчик",  "Блинчик",    "Сарделька", "Петрушка", "Арбузик",
                                    "Оладушек", "Вишенка",  "Бублик",     "Сморчок",   "Пончик",   "Беляш",
                                    "Персик",   "Пельмень", "Помидорчик", "Галстук"};
  static std::string GetNameByIndex(int index) { return "Player " + std::to_string(index); }
};
}  // namespace Quarnel::GameServer
