// Stand-ins for a player's data, with the pictures that come with the game.
#pragma once
#include "Apps/Gallery/TankCard.h"

namespace Gallery {
std::vector<Tank> someTanks(int count);
}
