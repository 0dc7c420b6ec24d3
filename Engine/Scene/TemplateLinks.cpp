// The second half of TemplateDraft: references are found, texts are parsed, and the Template is written.
#include "Engine/Scene/TemplateDraft.h"

namespace eng {
// "." is this object, "/" the own template's root, "Gun" an object of the same template, "Gun/Muzzle" one inside it or
// below. None with an error when there is no such object.
TemplateDraft::NodeId TemplateDraft::find(std::string_view path, const Place& from, std::string& error) const {
  // Walks the path part by part. An object that is left out on this server ends the walk early and
  // is returned without an error, so callers must check leftOut before they use its pieces.
  NodeId at = path.starts_with('/') ? scope(from.scope).root : from.node;
  bool first = !path.starts_with('/');
  while (!path.empty() && !node(at).side.leftOut) {
    const auto part = path.substr(0, path.find('/'));
    // The last part has no slash after it, so the min keeps the removal within the path.
    path.remove_prefix(std::min(part.size() + 1, path.size()));
    if (part.empty() || part == ".")
      continue;
    NodeId found = NodeId::None;
    const Node& here = node(at);
    std::vector<std::string> all;
    for (NodeId i{}; i < nodesEnd(); ++i) {
      const Node& c = node(i);
      // The first name may stand anywhere in the template where the text was written. Later ones
      // must be below the object reached so far, and be known either in its own template or in the
      // one that it stands in. For "Gun/Muzzle", Gun is sought in the whole scope, then Muzzle
      // only under Gun.
      if (first ? c.scope != from.scope : !below(i, at) || (c.scope != here.inner && c.scope != here.scope))
        continue;
      all.push_back(c.name);
      if (c.name != part)
        continue;
      // The search goes on after a match, so that an ambiguous name is an error instead of meaning
      // the first object.
      if (found != NodeId::None)
        return error = "'" + std::string(part) + "' stands there twice", NodeId::None;
      found = i;
    }
    if (found == NodeId::None)
      return error = "there is no object '" + std::string(part) + "'; there are" + choices(part, all), NodeId::None;
    at = found;
    first = false;
  }
  return at;
}
bool TemplateDraft::below(NodeId id, NodeId top) const {
  // Relies on parents having smaller ids than their children: once id is not above top, it is
  // either top itself or can't be below it. An object counts as below itself.
  while (id > top)
    id = node(id).parent;
  return id == top;
}

// The offset of what a text refers to. 0: only clients have it.
std::uint32_t TemplateDraft::target(std::string_view path, const Place& from, const ClassInfo& type,
                                    const std::string& who) const {
  std::string error;
  const NodeId found = find(path, from, error);
  if (found == NodeId::None)
    fail(from, " " + who + ": " + error);
  const Node& n = node(found);
  if (n.side.leftOut)
    return 0;
  // The object itself is the first piece, so it is preferred to its components when both are of
  // the type.
  for (auto& p : n.pieces)
    if (p.type->is(type))
      return p.offset;
  fail(from, " " + who + ": the object '" + std::string(path) + "' has no " + type.name + "; it has" +
                 choices(type.name, namesOf(n.pieces, [](auto& q) { return q.type->name; })));
}

// "dialog:Open" calls Open on the object `dialog`; "Apply" the nearest Apply from here outwards.
void TemplateDraft::bind(Template& t, std::string_view text, const Place& from, const Piece& owner,
                         const Field& f) const {
  const auto colon = text.find(':');
  const bool nearest = colon == text.npos;
  const auto wanted = text.substr(nearest ? 0 : colon + 1);
  std::vector<std::string> all;
  std::string error;
  // With ":Open" the path is empty, so find returns this very object, and no parent is tried.
  NodeId at = nearest ? from.node : find(text.substr(0, colon), from, error);
  if (!error.empty())
    fail(from, " " + std::string(f.name) + ": " + error);
  for (; at != NodeId::None; at = nearest ? node(at).parent : NodeId::None) {
    const Node& n = node(at);
    if (n.side.leftOut)
      return;
    // On the way outwards, objects from the text of other templates are passed over. The root of
    // the own template counts, although it stands in another scope, because its inner scope is
    // this one.
    if (nearest && at != from.node && n.scope != from.scope && n.inner != from.scope)
      continue;
    for (auto& p : n.pieces)
      for (auto& o : p.type->operations) {
        all.push_back(o.name);
        if (wanted != o.name)
          continue;
        // An operation without an argument fits any event; one with an argument needs exactly the
        // type that the field gives.
        if (o.argument && o.argument != f.type->argument)
          fail(from, " " + p.type->name + "." + o.name + " takes another value than '" + f.name + "' gives");
        t.bindings.push_back({owner.offset, owner.offset + f.offset, p.offset, f.type, &o});
        return;
      }
  }
  fail(from, " " + std::string(f.name) + ": there is no operation '" + std::string(wanted) + "'; there are" +
                 choices(wanted, all));
}

// Offsets are given to all pieces before any field is set, because a reference may point to an
// object that comes later. Parents must come before their children in nodes_, or pieceOf would
// still be -1 for them.
void TemplateDraft::finish(Template& t) {
  // The first offset must not be 0, as target returns 0 for an object that is left out.
  t.bytes = kFirstInBlock;
  std::vector<int> pieceOf(nodes_.size(), -1);  // where each object stands in the template
  for (std::size_t i = 0; i < nodes_.size(); ++i) {
    Node& n = nodes_[i];
    if (n.side.leftOut)
      continue;
    const int parent = n.parent == NodeId::None ? -1 : pieceOf[static_cast<std::size_t>(n.parent)];
    pieceOf[i] = static_cast<int>(t.pieces.size());
    for (Piece& p : n.pieces) {
      p.offset = t.bytes;
      // Sizes are rounded up to a multiple of 16, so each piece starts a multiple of 16 after the
      // first: a size of 20 takes 32 bytes, one of 16 takes 16.
      t.bytes += (p.type->size + 15) & ~15u;
      // Components get the same parent as their object: the first piece of the parent object, not
      // the object that they are on.
      t.pieces.push_back({p.type, p.offset, parent});
    }
  }
  for (NodeId id{}; id < nodesEnd(); ++id)
    if (!node(id).side.leftOut)
      for (const Piece& p : node(id).pieces) {
        for (auto& [name, text] : p.fields)
          if (!text.text.empty())  // as if it were not written
            set(t, p, *p.type->field(name), text);
        // Part names are sought from the object that has the piece, but with the scope in which
        // the piece was written.
        const Place at{p.at.file, p.at.xml, p.at.scope, id};
        for (auto& part : p.type->parts)
          connect(t, p, part, at);
        for (auto& asset : p.type->assets)
          connect(t, p, asset, at);
      }
}
void TemplateDraft::connect(Template& t, const Piece& p, const PartInfo& part, const Place& from) {
  std::string error;
  // Only a failed search is forgiven. An optional part that is found but lacks the wanted class
  // still fails in target.
  if (part.optional && find(part.name, from, error) == NodeId::None)
    return;
  using PartField = FieldTypeOf<Ref<Component>>;
  if (const auto to = target(part.name, from, part.target(), p.type->name + " wants a part"))
    t.links.push_back({p.offset + part.offset, &PartField::link, to, &PartField::clear});
}
void TemplateDraft::connect(Template& t, const Piece& p, const AssetInfo& asset, const Place& from) {
  try {
    auto* found = const_cast<void*>(library_.asset(asset.type(), asset.name));  // the library keeps it
    // The drop function is empty because the template must not free this object, unlike the values
    // that set() makes.
    t.values.push_back({p.offset + asset.offset, &AssetInfo::set, {found, [](void*) {}}});
  } catch (const TemplateError& error) {
    fail(from, " " + p.type->name + " wants an asset: " + error.what());
  }
}
// A field is one of three kinds: a value that is parsed now, events that are bound to operations,
// or references that become links.
void TemplateDraft::set(Template& t, const Piece& p, const Field& f, const Text& text) {
  const std::string who = p.type->name + "." + f.name;
  const Reading reading{library_, *text.at.file};
  if (f.type->read) {
    void* value = nullptr;
    try {
      value = f.type->read(reading, text.text);
    } catch (const std::exception& e) {
      fail(text.at, " " + who + ": " + e.what());
    }
    if (!value)
      fail(text.at, " " + who + " can't be '" + text.text + "'; it is " + f.type->expected(reading));
    if (library_.told_)
      library_.told_({*p.type, f.name, text.text, f.type->expected(reading), text.at.file->line(text.at.xml)});
    t.values.push_back({p.offset + f.offset, f.type->assign, {value, f.type->drop}});
    return;
  }
  std::string_view rest = text.text;
  while (!rest.empty()) {
    // A field that takes a single reference uses the whole text at once, and the exchange empties
    // rest so that the loop ends.
    const auto item = f.type->many || f.type->bind ? nextItem(rest) : std::exchange(rest, {});
    if (f.type->bind)
      bind(t, item, text.at, p, f);
    else if (const auto to = target(item, text.at, f.type->target(), who))
      t.links.push_back({p.offset + f.offset, f.type->link, to, f.type->clear});
  }
}
}  // namespace eng
