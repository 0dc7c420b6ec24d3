/*
 * Reads template, theme and asset files when they are first wanted and keeps the outcome, failures
 * included. A path goes through open() to read(), which sorts what the file holds into colours,
 * definitions and assets; a definition goes on to compiled(), where a TemplateDraft turns it into
 * a Template with an id. Both enter their result into a map before they fill it, so that a
 * reference back to something still being read finds it. Texts of fields are resolved through a
 * Reading, which looks in the themes and in the file at hand.
 */
#include <fstream>
#include <iterator>
#include "Engine/Base/Text.h"
#include "Engine/Scene/TemplateDraft.h"

namespace eng {
using pugi::xml_node;

// ---- what texts refer to
const void* Reading::asset(const ClassInfo& type, std::string_view name) const {
  if (name.ends_with(".xml"))
    return library.open(std::string(name)).asset(type, "");
  // A theme that is being read is not in themes_ yet, since the constructor adds it after open()
  // returns; `file` stands in for it until then.
  for (auto* theme : library.themes_)
    if (auto* found = theme->asset(type, name))
      return found;
  return file.asset(type, name);
}
std::string Reading::assets(const ClassInfo& type) const {
  std::string all = "a " + type.name + ": a file, or one of";
  for (auto* theme : library.themes_)
    for (auto& a : theme->assets)
      all += a.type == &type ? " " + a.name : "";
  return all;
}
const Colour* Reading::colour(std::string_view name) const {
  for (auto* theme : library.themes_)
    if (auto it = theme->colours.find(name); it != theme->colours.end())
      return &it->second;
  auto it = file.colours.find(name);
  return it == file.colours.end() ? nullptr : &it->second;
}
std::string Reading::colours() const {
  std::string all;
  for (auto* theme : library.themes_)
    for (auto& [name, _] : theme->colours)
      all += " " + name;
  return all;
}
const Template* Reading::makes(std::string_view name) const {
  // An unknown name throws in definition(), so none means here that only clients have the
  // template.
  TemplateDraft draft(library);
  return library.compiled(draft.definition(name, {&file, file.xml.document_element()}));
}

// ---- files
Library::Library(std::string folder, Side side, std::vector<std::string> themes, Told told)
    : folder_(std::move(folder)), side_(side), told_(std::move(told)) {
  // Reading a theme looks up asset classes, hence this comes first. By bare name, a theme finds
  // what stands in the themes before it and in itself.
  completeClasses();
  for (auto& t : themes)
    themes_.push_back(&open(t));
}
Library::~Library() = default;

// Without a slash rfind gives npos, and npos + 1 is 0, so the name starts at the front. For
// "menu/hangar.xml" `from` is 5 and the dot is at 11: the 6 characters of "hangar" remain.
static std::string stem(const std::string& path) {  // the name of an object without one
  const std::size_t from = path.rfind('/') + 1;
  return path.substr(from, path.rfind('.') - from);
}
// attribute() gives the first one of that name, so a second one differs from it.
static void refuseTwins(const TemplateFile& f, xml_node x) {  // the parser takes an attribute that is written twice
  for (auto a : x.attributes())
    if (x.attribute(a.name()) != a)
      throw TemplateError(f.line(x) + "<" + x.name() + "> has '" + a.name() + "' twice");
  for (auto c : x.children())
    refuseTwins(f, c);
}

TemplateFile& Library::open(const std::string& path) {
  auto& file = files_[path];
  if (!file) {
    file = std::make_unique<TemplateFile>();  // known before it is read: an asset may name a template that names it
    file->path = path;
    try {
      read(*file);
    } catch (const std::exception& e) {
      // The message stays with the file: each later open() throws it again without another attempt
      // to read.
      file->error = e.what();
    }
  }
  return file->error.empty() ? *file : throw TemplateError(file->error);
}
void Library::read(TemplateFile& f) {
  std::ifstream in(folder_ + "/" + f.path);
  if (!in)
    throw TemplateError("there is no file " + folder_ + "/" + f.path);
  f.text.assign(std::istreambuf_iterator<char>(in), {});
  if (auto r = f.xml.load_buffer(f.text.data(), f.text.size()); !r)
    throw TemplateError(f.line(r.offset) + r.description());
  const xml_node root = f.xml.document_element();
  refuseTwins(f, root);
  const Reading reading{*this, f};
  const bool theme = root.name() == std::string_view("theme");
  // Colours and definitions are gathered before any asset is read, because the fields of an asset
  // may refer to them wherever they stand in the file.
  for (auto c : root.children("colours"))
    for (auto a : c.attributes())
      if (!TextOf<Colour>::read(reading, a.value(), f.colours[a.name()]))
        throw TemplateError(f.line(c) + a.name() + " can't be '" + a.value() + "'; it is #RRGGBB or #RRGGBBAA");
  for (auto c : root.children("define"))
    f.definitions[c.attribute("name").value()] = {c, &f, c.attribute("name").value()};
  // A capital letter marks an asset. Any other root except a theme is a template itself, kept
  // under the empty name, where a path without # finds it.
  if (isupper(static_cast<unsigned char>(root.name()[0])))
    readAsset(f, &root);
  else if (!theme)
    f.definitions[""] = {root, &f, root.attribute("name").as_string(stem(f.path).c_str())};
  for (auto c : root.children())
    if (theme && isupper(static_cast<unsigned char>(c.name()[0])))
      readAsset(f, &c);
}
void Library::readAsset(TemplateFile& f, const void* element) {
  const xml_node x = *static_cast<const xml_node*>(element);
  auto it = std::ranges::find_if(classes(), [&](auto* c) { return c->makeAsset && c->name == x.name(); });
  if (it == classes().end()) {
    if (side_ == Server)
      return;  // only clients know it
    throw TemplateError(f.line(x) + "there is no asset class '" + x.name() + "'; the nearest are" +
                        choices(x.name(), namesOf(classes(), [](auto* c) { return c->makeAsset ? c->name : ""; })));
  }
  const ClassInfo& type = **it;
  if (type.onlyForClients && side_ == Server)
    return;
  auto& asset = f.assets.emplace_back(x.attribute("name").value(), &type,
                                      std::unique_ptr<void, void (*)(void*)>(type.makeAsset(), type.dropAsset));
  const Reading reading{*this, f};
  for (auto a : x.attributes()) {
    if (a.name() == std::string_view("name"))
      continue;
    const Field* field = type.field(a.name());
    if (!field)
      throw TemplateError(f.line(x) + type.name + " has no '" + a.name() + "'; it has" +
                          choices(a.name(), namesOf(type.fields, &Field::name)));
    void* value = field->type->read ? field->type->read(reading, a.value()) : nullptr;
    if (!value)
      throw TemplateError(f.line(x) + type.name + "." + a.name() + " can't be '" + a.value() + "'; it is " +
                          (field->type->expected ? field->type->expected(reading) : "not for assets"));
    if (told_)
      told_({type, field->name, a.value(), field->type->expected(reading), f.line(x)});
    // The field lies `offset` bytes into the asset. `value` is only an intermediate, dropped once
    // it has been assigned.
    field->type->assign(static_cast<char*>(asset.object.get()) + field->offset, value);
    field->type->drop(value);
  }
}

// ---- templates
const Template* Library::compiled(const TemplateDefinition& d) {
  // The address of the definition is the key, so a definition must not move once it has been
  // compiled.
  auto& slot = templates_[&d];
  if (!slot.made) {
    slot.made = std::make_unique<Template>();
    Template& t = *slot.made;  // known before it is read: a template may make itself later
    t.name = d.file->path + (d.xml == d.file->xml.document_element() ? "" : "#" + d.name);
    t.id = textHash(t.name);
    // Taken before the entry is added, so the first one gets 0. Templates that fail in compiling,
    // or that only clients have, are counted too, as the id is entered before that is known.
    t.number = byId_.size();
    try {
      if (auto [it, isNew] = byId_.emplace(t.id, &t); !isNew)
        throw TemplateError(t.name + " and " + it->second->name + " have the same id; rename one");
      TemplateDraft(*this).compile(d, t);
      // Known only after compiling; a template that refers to itself meanwhile gets its own
      // address, still to be filled.
      slot.onlyForClients = t.pieces.empty();
    } catch (const std::exception& e) {
      slot.error = e.what();
    }
  }
  if (!slot.error.empty())
    throw TemplateError(slot.error);
  return slot.onlyForClients ? nullptr : slot.made.get();
}
const Template* Library::find(std::string_view name) {
  static const TemplateFile none;
  const TemplateDefinition* d = TemplateDraft(*this).named(name, none);
  if (!d)
    throw TemplateError("there is no template '" + std::string(name) + "'");
  return compiled(*d);
}
const Template& Library::load(std::string_view name) {
  const Template* found = find(name);
  return found ? *found : throw TemplateError("only clients have the template '" + std::string(name) + "'");
}
const Template* Library::withId(std::uint32_t id) const {
  auto it = byId_.find(id);
  return it == byId_.end() ? nullptr : it->second;
}
void Library::announce(const std::vector<std::string>& templates) {
  // The result is ignored, since none is no error here; an unknown or faulty template still
  // throws.
  for (auto& t : templates)
    find(t);
}
Colour Library::colour(std::string_view name) const {
  for (auto* theme : themes_)
    if (auto it = theme->colours.find(name); it != theme->colours.end())
      return it->second;
  throw TemplateError("there is no colour '" + std::string(name) + "'");
}
std::map<std::string, Colour, std::less<>> Library::colours() const {
  std::map<std::string, Colour, std::less<>> all;
  // insert keeps what is there, so the first theme with a name wins, as in colour().
  for (const auto* theme : themes_)
    all.insert(theme->colours.begin(), theme->colours.end());
  return all;
}
const void* Library::asset(const ClassInfo& type, std::string_view name) {
  static const TemplateFile none;
  const void* found = Reading{*this, none}.asset(type, name);
  return found ? found : throw TemplateError("there is no " + type.name + " '" + std::string(name) + "'");
}
}  // namespace eng
