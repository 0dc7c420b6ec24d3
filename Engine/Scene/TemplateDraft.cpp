/*
 * Turns the XML of a template into a tree of nodes, each with its pieces and the texts of their
 * fields; finish() then gets the Template to fill. compile() makes the root; from there make()
 * works out the attributes of an element, adds its node and walks the contents, which leads
 * through object() back to make() for each child. Each use of a template opens a scope, in which
 * its parts have their names and the changes to them wait. Changes must be collected before the
 * parts are made, since object() applies them on the way. Whatever doesn't fit ends in a
 * TemplateError.
 */
#include "Engine/Scene/TemplateDraft.h"
#include <iterator>

namespace eng {
using pugi::xml_node;

static std::string tell(const TemplateDraft::Place& at) { return at.file->line(at.xml) + "<" + at.xml.name() + ">"; }
void TemplateDraft::fail(const Place& at, const std::string& what) const {
  std::string text = tell(at) + what;
  // Goes outward from use to use, so the message lists the elements through which the faulty place
  // was reached; the outermost scope has no user and ends it.
  for (ScopeId s = at.scope; s != ScopeId::None && scope(s).usedAt.scope != ScopeId::None; s = scope(s).usedAt.scope)
    text += "\n  in " + tell(scope(s).usedAt);
  throw TemplateError(text);
}

// ---- names of templates
const TemplateDefinition* TemplateDraft::named(std::string_view name, const TemplateFile& file) const {
  if (auto dot = name.find(".xml"); dot != name.npos) {
    // For "menu/hangar.xml#tank-card" `dot` is 11: the path is the first 15 characters, and the
    // name starts at 16. Without # the name is empty and means the template of the root element.
    const TemplateFile& f = library_.open(std::string(name.substr(0, dot + 4)));
    auto it = f.definitions.find(name.size() > dot + 5 ? name.substr(dot + 5) : "");
    return it == f.definitions.end() ? nullptr : &it->second;
  }
  // The empty name would find the root of this very file, so it is kept out here.
  if (auto it = file.definitions.find(name); it != file.definitions.end() && !name.empty())
    return &it->second;
  for (auto* theme : library_.themes_)
    if (auto it = theme->definitions.find(name); it != theme->definitions.end())
      return &it->second;
  return nullptr;
}
const TemplateDefinition& TemplateDraft::definition(std::string_view name, const Place& at) const {
  try {
    if (auto* found = named(name, *at.file))
      return *found;
  } catch (const TemplateError& fileError) {
    throw TemplateError(fileError.what() + ("\n  in " + tell(at)));
  }
  auto all = namesOf(at.file->definitions, [](auto& d) { return d.first; });
  for (auto* theme : library_.themes_)
    std::ranges::copy(namesOf(theme->definitions, [](auto& d) { return d.first; }), std::back_inserter(all));
  fail(at, ": there is no template '" + std::string(name) + "'; the nearest are" + choices(name, all));
}
// `use` goes first; without it the tag itself is the name of the template, except for the three
// tags that name none.
static std::string usedBy(xml_node x) {  // the template that an element uses
  const std::string tag = x.name(), use = x.attribute("use").value();
  return !use.empty() || tag == "object" || tag == "define" || tag == "change" ? use : tag;
}
static bool marked(xml_node x) { return x.attribute("client").value() == std::string_view("yes"); }
TemplateDraft::Definitions TemplateDraft::chain(const TemplateDefinition& last,
                                                const Place& at) const {  // the base first
  Definitions all{&last};
  for (std::string base; !(base = usedBy(all[0]->xml)).empty();) {
    if (library_.side_ == Library::Server && marked(all[0]->file->xml.document_element()))
      break;  // it is left out, and the server may lack the theme that it is made from
    // A loop among bases would never reach an empty name. 21 definitions in a row are allowed; a
    // base for the 21st fails.
    if (all.size() > 20)
      fail(at, ": the template '" + last.name + "' is made from itself");
    // Each base is looked up from the file of the definition that names it, not from where the use
    // stands.
    all.insert(all.begin(), &definition(base, {all[0]->file, all[0]->xml, at.scope, at.node}));
  }
  return all;
}
// The root element says it for the whole file.
bool TemplateDraft::onlyForClients(const TemplateFile& f) const {
  auto it = f.definitions.find("");
  if (it == f.definitions.end())
    return marked(f.xml.document_element());
  // A mark on any base counts too, so what is made from a template for clients is for clients as
  // well.
  const auto all = chain(it->second, {&f, it->second.xml});
  return std::ranges::any_of(all, marked, &TemplateDefinition::xml);
}
void TemplateDraft::compile(const TemplateDefinition& d, Template& into) {
  const Place at{d.file, d.xml};
  const bool onlyClients = onlyForClients(*d.file);
  make({d.name, at, NodeId::None, {onlyClients, onlyClients && isServer()}, chain(d, at), {}, {}});
  finish(into);
}

// ---- attributes
static const ClassInfo* ownerOf(std::string_view attribute) {  // for attributes that every object has
  if (SceneObject::info().field(attribute))
    return &SceneObject::info();
  for (auto* c : classes())
    if (c->onObject && c->field(attribute))
      return c;
  return nullptr;
}
static bool reserved(std::string_view a) { return a == "name" || a == "use" || a == "if" || a == "client"; }
static std::vector<std::string> objectAttributes() {
  std::vector<std::string> all{"use", "if", "client"};
  for (auto* c : classes())
    if (c->onObject || c == &SceneObject::info())
      for (auto& f : c->fields)
        all.push_back(f.name);
  return all;
}
static bool mentions(xml_node x, const std::string& value) {
  for (auto a : x.attributes())
    if (std::string_view(a.value()).find(value) != std::string_view::npos)
      return true;
  return std::ranges::any_of(x.children(), [&](xml_node c) { return mentions(c, value); });
}
TemplateDraft::Text TemplateDraft::fill(std::string_view raw, const Env& env, xml_node x, NodeId node) const {
  Text t{{}, {env.file, x, env.scope, node}};
  for (std::size_t i = 0; i < raw.size(); ++i) {
    if (raw[i] != '$') {
      t.text += raw[i];
      continue;
    }
    // The name ends at the first other character: in "$size px" `end` is 5, and with 12 for size
    // the result is "12 px".
    std::size_t end = i + 1;
    while (end < raw.size() && (isalnum(static_cast<unsigned char>(raw[end])) || raw[end] == '_'))
      ++end;
    const auto name = raw.substr(i + 1, end - i - 1);
    // In "$$5" the name is empty and a second sign follows, so one is kept: "$5".
    if (name.empty() && end < raw.size() && raw[end] == '$') {
      t.text += '$';
      ++i;
      continue;
    }
    const auto it = env.values ? env.values->find(name) : Texts::const_iterator();
    if (!env.values || it == env.values->end())
      fail(t.at, ": there is no value $" + std::string(name) + "; a dollar sign is $$, and the values are" +
                     choices(name, env.values ? namesOf(*env.values, [](auto& v) { return v.first; })
                                              : std::vector<std::string>()));
    if (i == 0 && end == raw.size())
      return it->second;  // it still belongs to where it was written
    t.text += it->second.text;
    i = end - 1;
  }
  return t;
}

// ---- objects
void TemplateDraft::object(const Layer& own, NodeId parent, Side side) {
  // The number that the node will get: it is added only in make(), after the texts here have been
  // marked with it.
  const NodeId me = nodesEnd();
  Element e{.name = {},
            .at = {own.env.file, own.xml, own.env.scope, me},
            .parent = parent,
            .side = side,
            .from = {},
            .layers = {own},
            .given = {}};
  Texts& given = e.given;
  const auto take = [&](const Layer& l) {
    for (auto a : l.xml.attributes())
      given.insert_or_assign(a.name(), fill(a.value(), l.env, l.xml, me));
  };
  take(own);
  std::string use = given.contains("use") ? given["use"].text : usedBy(own.xml);
  e.name = given.contains("name") ? given["name"].text : "";
  // A template that is left out isn't looked up, as the server may lack it.
  if (e.name.empty() && !use.empty())
    e.name = side.leftOut ? use : definition(use, e.at).name;
  // Changes lie in the order from derived definitions to the user of the template, and each take()
  // overwrites, so the outermost has the last word.
  if (own.env.scope != ScopeId::None && !e.name.empty())
    for (auto& [change, found] : scope(own.env.scope).changes)
      if (e.name == change.xml.attribute("name").value()) {
        if (found)
          fail({change.env.file, change.xml, change.env.scope, me}, ": '" + e.name + "' stands there twice");
        found = true;
        e.layers.push_back(change);
        // Must come before take(), or the values written together with the new `use` would be
        // dropped too.
        if (change.xml.attribute("use"))  // another template: the values were meant for the one before
          std::erase_if(given, [](auto& g) { return !reserved(g.first) && !ownerOf(g.first); });
        take(change);
      }
  // Stands after the changes, so that a change can switch a part on or off, and a change to a part
  // that drops out still counts as found.
  if (auto it = given.find("if"); it != given.end() && (it->second.text.empty() || it->second.text == "no"))
    return;
  if (given.contains("use"))
    use = given["use"].text;
  if (!use.empty() && !side.leftOut)
    e.from = chain(definition(use, e.at), e.at);
  make(std::move(e));
}
void TemplateDraft::make(Element e) {
  const NodeId me = nodesEnd();
  const ScopeId inner = e.from.empty() ? e.at.scope : enterTemplate(e);
  const Attributes attributes = attributesOf(e, inner);
  const auto client = attributes.ofObject.find("client");
  // Both marks are only ever added: a child can't return to the server from a part for clients.
  e.side.onlyClients |= client != attributes.ofObject.end() && client->second.text == "yes";
  e.side.leftOut |= e.side.onlyClients && isServer();
  addNode(e, attributes.ofObject, inner);
  if (e.side.leftOut)
    e.from.clear();  // its own text only, for the names in it
  addContents(e, attributes.values, me, inner);
}
TemplateDraft::ScopeId TemplateDraft::enterTemplate(const Element& e) {
  // open_ holds the templates whose own contents are being made. What a user puts inside is made
  // after the pop in addContents(), so a panel may stand in a panel.
  if (std::ranges::find(open_, e.from.back()) != open_.end() || scopes_.size() > 100'000)
    fail(e.at, ": the template '" + e.from.back()->name + "' contains itself");
  scopes_.push_back({e.at, nodesEnd(), {}});
  return static_cast<ScopeId>(scopes_.size() - 1);
}

void TemplateDraft::checkValue(const TemplateDefinition& d, const char* name, const Place& at) const {
  // In a definition, an unknown attribute is the default of a value. A misspelt scael="2" would
  // pass unnoticed if nothing had to mention $scael.
  if (!isServer() && !mentions(d.xml, "$" + std::string(name)))
    fail(at, ": nothing uses the value '" + std::string(name) + "'; attributes of an object are" +
                 choices(name, objectAttributes()));
}
TemplateDraft::Attributes TemplateDraft::attributesOf(const Element& e, ScopeId inner) const {
  const NodeId me = nodesEnd();
  Texts values, own;
  for (auto* d : e.from)
    for (auto a : d->xml.attributes()) {
      Text text{a.value(), {d->file, d->xml, inner, me}};
      const bool ofObject = a.name() == std::string_view("client") || ownerOf(a.name());
      // Checked where a value first occurs, nearest to the base; definitions after it may set it
      // without mentioning it.
      if (!reserved(a.name()) && !ofObject && !values.contains(a.name()))
        checkValue(*d, a.name(), text.at);
      if (ofObject ? a.name() != std::string_view("name") : !reserved(a.name()))
        (ofObject ? own : values).insert_or_assign(a.name(), std::move(text));
    }
  for (auto& [key, text] : e.given)
    if (values.contains(key))
      values[key] = text;
    else if (reserved(key) || ownerOf(key))
      own[key] = text;
    else if (!e.side.leftOut)
      fail(text.at,
           " has no '" + key + "'; it has" +
               choices(key, e.from.empty() ? objectAttributes() : namesOf(values, [](auto& v) { return v.first; })));
  // Only texts from the template's own scope are filled here. Given ones were filled in object();
  // a second time would take "$$5", by then "$5", for a value named 5.
  for (auto* texts : {&values, &own})  // defaults may mention other values
    for (auto& [key, text] : *texts)
      if (text.at.scope == inner && !e.from.empty())
        text = fill(text.text, {text.at.file, inner, &values}, text.at.xml, me);
  if (!e.name.empty())
    own["name"] = {e.name, e.at};
  return {std::move(values), std::move(own)};
}
void TemplateDraft::addNode(const Element& e, const Texts& attributes, ScopeId inner) {
  const NodeId me = nodesEnd();
  nodes_.push_back({e.name, e.parent, e.at.scope, inner, e.side, {{&SceneObject::info(), e.at, {}}}});
  // An attribute can bring a component with it: its owner gets a piece here even if no element
  // names that component.
  for (auto& [key, text] : attributes)
    if (auto* type = ownerOf(key); type && !e.side.leftOut) {
      refuseOnServer(*type, e.side.onlyClients, text.at);
      piece(me, *type, text.at).fields[key] = text;
    }
}
void TemplateDraft::addContents(const Element& e, const Texts& values, NodeId me, ScopeId inner) {
  if (e.from.empty()) {
    for (auto& l : e.layers)
      contents(l, me, ScopeId::None);
    return;
  }
  for (auto* d : e.from)  // before the contents: each change is used when its part is made
    if (d != e.from.front())
      collect({d->xml, {d->file, inner, &values}}, inner);
  for (auto& l : e.layers)
    collect(l, inner);
  open_.push_back(e.from.back());
  // The base comes first, so that a derived definition finds the nodes of the base, such as
  // "content".
  for (auto* d : e.from)
    contents({d->xml, {d->file, inner, &values}}, me, inner);
  open_.pop_back();
  for (auto& l : e.layers)
    contents(l, me, inner);
  // Only now have all parts been made, so a change that found none is a mistake.
  checkChanges(e.from, me, inner);
}
void TemplateDraft::checkChanges(const Definitions& from, NodeId me, ScopeId inner) const {
  for (auto& [change, found] : scope(inner).changes)
    if (!found) {
      const std::string wanted = change.xml.attribute("name").value();
      fail({change.env.file, change.xml, change.env.scope, me},
           ": '" + from.back()->name + "' has no part '" + wanted + "'; it has" + choices(wanted, namesIn(inner)));
    }
}
void TemplateDraft::collect(const Layer& l, ScopeId into) {
  for (auto c : l.xml.children("change"))
    scope(into).changes.push_back({{c, l.env}, false});
}
std::vector<std::string> TemplateDraft::namesIn(ScopeId wanted) const {
  std::vector<std::string> all;
  for (auto& n : nodes_)
    if (n.scope == wanted && !n.name.empty())
      all.push_back(n.name);
  return all;
}
void TemplateDraft::contents(const Layer& l, NodeId me, ScopeId inner) {
  NodeId into = me;
  // Child objects go into the part named "content", the last one if there are several; components
  // still go on the object itself.
  for (NodeId i = me; inner != ScopeId::None && i < nodesEnd(); ++i)
    if (node(i).scope == inner && node(i).name == "content")
      into = i;
  for (auto c : l.xml.children()) {
    if (c.type() != pugi::node_element || c.name() == std::string_view("define"))
      continue;
    const Place at{l.env.file, c, l.env.scope, me};
    if (c.name() == std::string_view("change")) {
      // make() clears `from` of what is left out, so there a change stands without a template and
      // is let through.
      if (inner == ScopeId::None && !node(me).side.leftOut)
        fail(at, " belongs into an element that uses a template");
    } else if (islower(static_cast<unsigned char>(c.name()[0])))
      object({c, l.env}, into, node(into).side);
    else
      component(c, l.env, at);
  }
}

// ---- components
TemplateDraft::Piece& TemplateDraft::piece(NodeId owner, const ClassInfo& type, const Place& at) {
  // A node has one piece for each class: a second element of that class adds to its fields or
  // overwrites them, which is how a change reaches a component.
  auto& all = node(owner).pieces;
  auto it = std::ranges::find(all, &type, &Piece::type);
  return it != all.end() ? *it : all.emplace_back(Piece{&type, at, {}});
}
void TemplateDraft::refuseOnServer(const ClassInfo& type, bool onlyClients, const Place& at) const {
  // Fails on clients as well, so the mistake shows on either side.
  if (type.onlyForClients && !onlyClients)
    fail(at, ": only clients have " + type.name + "; write client=\"yes\" here or further out");
}
void TemplateDraft::component(xml_node x, const Env& env, const Place& at) {
  const Side side = node(at.node).side;
  const bool onlyClients = side.onlyClients || x.attribute("client").value() == std::string_view("yes");
  const ClassInfo* type = componentClass(x.name());
  // Tested before the return below, so that a server finds it too.
  if (onlyClients && type && type->replicated)
    fail(at, " is replicated: the server needs it too, so it can't stand in a part for clients");
  // Must precede the failure for unknown classes: the server may not have those of the client.
  if (side.leftOut || (onlyClients && isServer()))
    return;
  if (type)
    refuseOnServer(*type, onlyClients, at);
  else
    fail(at, ": there is no component '" + std::string(x.name()) + "'; the nearest are" +
                 choices(x.name(), namesOf(classes(), [](auto* c) { return c->make ? c->name : ""; })));
  if (type->beside)
    piece(at.node, type->beside(), at);
  auto& texts = piece(at.node, *type, at).fields;
  for (auto a : x.attributes())
    if (a.name() != std::string_view("client")) {
      if (!type->field(a.name()))
        fail(at, std::string(" has no '") + a.name() + "'; it has" +
                     choices(a.name(), namesOf(type->fields, &Field::name)));
      texts.insert_or_assign(a.name(), fill(a.value(), env, x, at.node));
    }
}
}  // namespace eng
