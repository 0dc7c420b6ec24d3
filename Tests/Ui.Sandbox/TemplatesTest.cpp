// Reads all templates below Resources/, as a client and as a server do. Those of the gallery need the gallery's own
// classes: see GalleryTest.
#include <filesystem>
#include <map>
#include <pugixml.hpp>
#include <regex>
#include <set>
#include "Engine/Application/Files.h"
#include "Engine/Base/Text.h"
#include "Engine/Data/Json.h"
#include "Engine/Draw/Pictures.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Scene/Engine.h"
#include "Menu.Runtime/Shared/LocalizationManager.h"

namespace Quarnel::Menu {
using eng::Library;
using Lines = std::set<std::string>;

static void CollectUses(pugi::xml_node x, const std::string& file, Lines& uses) {
  for (const auto child : x.children()) {
    const std::string use = child.attribute("use").as_string(child.name());
    uses.insert(use.find(".xml") != use.npos ? use : file + "#" + use);
    CollectUses(child, file, uses);
  }
}
// "match/Hud.xml", "match/Hud.xml#player": each that is made by itself. What stands inside others is read there, since
// it may call operations of those around it.
static Lines AllTemplates() {
  Lines all, uses;
  for (const auto& entry : std::filesystem::recursive_directory_iterator("Resources")) {
    const std::string file = entry.path().lexically_relative("Resources");
    if (!file.ends_with(".xml") || file.starts_with("gallery/"))
      continue;
    pugi::xml_document xml;
    xml.load_file(entry.path().c_str());
    all.insert(file);
    for (const auto define : xml.document_element().children("define"))
      all.insert(file + "#" + define.attribute("name").value());
    CollectUses(xml, file, uses);
  }
  std::erase_if(all, [&](const std::string& name) { return uses.contains(name); });
  return all;
}
static Lines Faults(Library& library) {
  Lines all, first;
  for (const std::string& name : AllTemplates())
    try {
      library.find(name);
    } catch (const std::exception& e) {
      const std::string what = e.what();
      if (what != "there is no template '" + name + "'" &&  // else it is a file of assets, which have been read now
          first.insert(what.substr(0, what.find('\n'))).second)
        all.insert(what);
    }
  return all;
}

// ---- what they name
static bool NamesPictures(const Library::Written& w) {
  static const std::regex kFields("(picture|icon|sprite|image)s?$|^_weapon", std::regex::icase);
  return w.expected.find("picture") != w.expected.npos ||
         (w.expected.ends_with("a text") &&
          (w.type.name == "Look" || std::regex_search(std::string(w.field), kFields)));
}
// Of "hit-1..6, flash" or "None bullet, Slowdown bullet-slow 0.5".
static std::vector<std::string> PicturesIn(std::string_view text) {
  static const std::regex kRange("(.*?)(\\d+)\\.\\.(\\d+)");
  std::vector<std::string> all;
  while (!text.empty()) {
    const std::string item(eng::nextItem(text));
    const auto words = eng::split(item, ' ');
    if (std::smatch range; std::regex_match(item, range, kRange))
      for (int i = std::stoi(range[2]); i <= std::stoi(range[3]); ++i)
        all.push_back(range[1].str() + std::to_string(i));
    else
      all.emplace_back(words[words.size() > 1 ? 1 : 0]);
  }
  return all;
}

// All texts that have a term, with it.
static void CollectTexts(const eng::JsonValue& in, const std::string& before,
                         std::map<std::string, std::string>& texts) {
  for (const auto& [name, value] : *in.getIf<eng::JsonObject>())
    if (const auto* text = value.getIf<std::string>())
      texts.emplace(*text, before + name);
    else
      CollectTexts(value, before + name + "/", texts);
}

TEST(TemplatesTest, AllCanBeReadAndNameWhatExists) {
  eng::Engine engine(std::make_shared<Library>("Resources"));
  const eng::Context::Scope scope(engine);
  LocalizationManager::SetLanguage("en");
  const auto hasTerm = [](const std::string& term) { return !LocalizationManager::Translate(term, "").empty(); };
  eng::Pictures pictures;

  std::map<std::string, std::string> texts;
  CollectTexts(eng::JsonValue::parse(eng::readFile("Resources/Texts/en.json").value()), "", texts);

  Lines wrong;
  const auto check = [&](const Library::Written& w) {
    const std::string text(w.text);
    if (const auto known = texts.find(text); w.field == "text" && known != texts.end())
      wrong.insert(w.place + "'" + text + "' has a term: write term=\"" + known->second + "\"");
    if (w.field == "term" && !hasTerm(text) && !hasTerm(text + "_title"))
      wrong.insert(w.place + "Resources/Texts/en.json has no term '" + text + "'");
    if (NamesPictures(w))
      for (const std::string& name : PicturesIn(text))
        if (!name.empty() && !pictures.find(name))  // an empty one in a list: there is none
          wrong.insert(w.place + "Resources/Pictures has no '" + name + ".svg' (" + w.type.name + "." +
                       std::string(w.field) + ")");
  };
  Library client("Resources", Library::Client, {"ui/theme.xml"}, check);
  wrong.merge(Faults(client));
  for (const std::string& fault : wrong)
    ADD_FAILURE() << fault;
}
TEST(TemplatesTest, AServerReadsThemToo) {
  Library server("Resources", Library::Server);
  for (const std::string& fault : Faults(server))
    ADD_FAILURE() << fault << "\nWhat only clients need says client=\"yes\" in the file's first element";
}
}  // namespace Quarnel::Menu
