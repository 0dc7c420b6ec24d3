// A file of templates and assets, as it was read. For the loader only.
#pragma once
#include <algorithm>
#include <map>
#include <memory>
#include <pugixml.hpp>
#include "Engine/Scene/Describe.h"
#include "Engine/Scene/Template.h"

namespace eng {
struct TemplateDefinition {  // a <define>, or the root element of a file
  pugi::xml_node xml;
  const TemplateFile* file;
  std::string name;
};

struct TemplateFile {
  struct Asset {
    std::string name;
    const ClassInfo* type;
    std::unique_ptr<void, void (*)(void*)> object;
  };
  std::string path, text, error;
  pugi::xml_document xml;
  std::map<std::string, TemplateDefinition, std::less<>> definitions;  // the root element has no name here
  std::map<std::string, Colour, std::less<>> colours;
  std::vector<Asset> assets;

  std::string line(std::ptrdiff_t offset) const;  // "hangar.xml:54: "
  std::string line(pugi::xml_node x) const { return line(x.offset_debug()); }
  const void* asset(const ClassInfo& type, std::string_view name) const;
};

// The names that could have been meant: all of them when they are few, else the nearest.
std::string choices(std::string_view wanted, std::vector<std::string> all);
template <class Range, class Name>
std::vector<std::string> namesOf(const Range& range, Name name) {
  std::vector<std::string> all;
  for (auto& item : range)
    all.push_back(std::string(std::invoke(name, item)));
  return all;
}
}  // namespace eng
