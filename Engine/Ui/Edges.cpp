/*
 * Fills the four distances from one, two or four numbers parted by spaces, and refuses three, none
 * or more than four.
 */
#include "Engine/Ui/Edges.h"
#include "Engine/Base/Text.h"

namespace eng {
bool TextOf<Edges>::read(const Reading& reading, std::string_view text, Edges& e) {
  float v[4];
  std::size_t count = 0;
  for (std::string_view word : split(text, ' ')) {
    if (word.empty())
      continue;
    // The count is tested first, so a fifth word never writes past v.
    if (count == 4 || !TextOf<float>::read(reading, word, v[count++]))
      return false;
  }
  switch (count) {
    case 1: e = {v[0], v[0], v[0], v[0]}; return true;
    case 2: e = {v[0], v[1], v[0], v[1]}; return true;
    case 4: e = {v[0], v[1], v[2], v[3]}; return true;
    default: return false;
  }
}
}  // namespace eng
