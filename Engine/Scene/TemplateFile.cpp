/*
 * Gives the loader's error messages their line numbers and likely names, and finds a file's assets
 * by class and name.
 */
#include "Engine/Scene/TemplateFile.h"

namespace eng {
std::string TemplateFile::line(std::ptrdiff_t offset) const {
  const auto end = text.begin() + std::clamp<std::ptrdiff_t>(offset, 0, std::ssize(text));
  return path + ":" + std::to_string(1 + std::count(text.begin(), end, '\n')) + ": ";
}
const void* TemplateFile::asset(const ClassInfo& type, std::string_view name) const {
  for (auto& a : assets)
    if (a.type == &type && a.name == name)
      return a.object.get();
  return nullptr;
}

static std::size_t distance(std::string_view a, std::string_view b) {  // letters to change
  std::vector<std::size_t> row(b.size() + 1);
  for (std::size_t j = 0; j <= b.size(); ++j)
    row[j] = j;
  for (std::size_t i = 0; i < a.size(); ++i) {
    // corner is the previous row's value one column to the left, saved because the row is
    // overwritten in place.
    std::size_t corner = std::exchange(row[0], i + 1);
    for (std::size_t j = 0; j < b.size(); ++j) {
      const std::size_t change = corner + (a[i] != b[j]);
      corner = row[j + 1];
      row[j + 1] = std::min({change, row[j] + 1, corner + 1});
    }
  }
  return row.back();
}
std::string choices(std::string_view wanted, std::vector<std::string> all) {
  std::ranges::sort(all);
  all.erase(std::unique(all.begin(), all.end()), all.end());
  if (all.size() > 16) {
    // The name is the second key, so equally near names come in alphabetical order and the three
    // that are kept don't depend on chance.
    std::ranges::sort(all, {}, [&](auto& s) { return std::pair(distance(s, wanted), s); });
    all.resize(3);
  }
  std::string text;
  for (auto& s : all)
    text += " " + s;
  return text.empty() ? " none" : text;
}
}  // namespace eng
