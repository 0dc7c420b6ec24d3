// Makes a Template from its text: each element becomes an object or a component in a draft, where everything is still
// text; then the draft is checked, its texts are parsed, and it becomes the Template. For the loader only.
#pragma once
#include "Engine/Scene/TemplateFile.h"

namespace eng {
class TemplateDraft {
 public:
  explicit TemplateDraft(Library& library) : library_(library) {}

  enum class NodeId : int { None = -1 };   // an object of the draft
  enum class ScopeId : int { None = -1 };  // one use of a template, within which names are known
  struct Place {                           // where a text was written: names in it mean the objects of that template
    const TemplateFile* file;
    pugi::xml_node xml;
    ScopeId scope = ScopeId::None;
    NodeId node{};
  };
  const TemplateDefinition* named(std::string_view name, const TemplateFile& file) const;
  const TemplateDefinition& definition(std::string_view name, const Place& at) const;  // or an error at that place
  void compile(const TemplateDefinition& definition, Template& into);

 private:
  using Definitions = std::vector<const TemplateDefinition*>;
  struct Text {
    std::string text;
    Place at;
  };
  using Texts = std::map<std::string, Text, std::less<>>;
  struct Env {  // what the texts of an element can mention
    const TemplateFile* file;
    ScopeId scope;
    const Texts* values;
  };
  struct Layer {  // an element, or a <change> of it
    pugi::xml_node xml;
    Env env;
  };
  struct Side {  // who has an object; all that is below it inherits this
    bool onlyClients = false;
    bool leftOut = false;  // this is a server, and only clients have it
  };
  struct Element {  // an object that is to be made
    std::string name;
    Place at;
    NodeId parent;
    Side side;
    Definitions from;           // the templates that it is made from, the base first
    std::vector<Layer> layers;  // its own text, and all changes of it
    Texts given;                // the attributes of these
  };
  struct Attributes {
    Texts values;    // of its templates
    Texts ofObject;  // those that every object has
  };
  struct Piece {
    const ClassInfo* type;
    Place at;
    Texts fields;
    std::uint32_t offset = 0;
  };
  struct Node {
    std::string name;
    NodeId parent;
    ScopeId scope, inner;  // the template in whose text it stands, and its own
    Side side;
    std::vector<Piece> pieces;  // the object itself, then its components
  };
  struct Change {
    Layer layer;
    bool found;  // the part that it changes
  };
  struct Scope {
    Place usedAt;
    NodeId root;
    std::vector<Change> changes;
  };

  // ---- from elements to the draft
  [[noreturn]] void fail(const Place& at, const std::string& what) const;
  Definitions chain(const TemplateDefinition& last, const Place& at) const;
  bool onlyForClients(const TemplateFile& f) const;
  bool isServer() const { return library_.side_ == Library::Server; }
  Text fill(std::string_view raw, const Env& env, pugi::xml_node x, NodeId node) const;
  void object(const Layer& own, NodeId parent, Side side);
  void make(Element element);
  ScopeId enterTemplate(const Element& element);
  Attributes attributesOf(const Element& element, ScopeId inner) const;
  void addNode(const Element& element, const Texts& attributes, ScopeId inner);
  void addContents(const Element& element, const Texts& values, NodeId me, ScopeId inner);
  void checkValue(const TemplateDefinition& d, const char* name, const Place& at) const;
  void checkChanges(const Definitions& from, NodeId me, ScopeId inner) const;
  void collect(const Layer& l, ScopeId scope);
  void contents(const Layer& l, NodeId me, ScopeId inner);
  void component(pugi::xml_node x, const Env& env, const Place& at);
  Piece& piece(NodeId node, const ClassInfo& type, const Place& at);
  void refuseOnServer(const ClassInfo& type, bool onlyClients, const Place& at) const;
  std::vector<std::string> namesIn(ScopeId scope) const;

  // ---- from the draft to the template
  NodeId find(std::string_view path, const Place& from, std::string& error) const;
  bool below(NodeId node, NodeId top) const;
  std::uint32_t target(std::string_view path, const Place& from, const ClassInfo& type, const std::string& who) const;
  void bind(Template& t, std::string_view text, const Place& from, const Piece& owner, const Field& f) const;
  void finish(Template& t);
  void connect(Template& t, const Piece& p, const PartInfo& part, const Place& from);
  void connect(Template& t, const Piece& p, const AssetInfo& asset, const Place& from);
  void set(Template& t, const Piece& p, const Field& f, const Text& text);

  NodeId nodesEnd() const { return static_cast<NodeId>(nodes_.size()); }  // the next one's
  Node& node(NodeId id) { return nodes_[static_cast<std::size_t>(id)]; }
  const Node& node(NodeId id) const { return nodes_[static_cast<std::size_t>(id)]; }
  Scope& scope(ScopeId id) { return scopes_[static_cast<std::size_t>(id)]; }
  const Scope& scope(ScopeId id) const { return scopes_[static_cast<std::size_t>(id)]; }

  Library& library_;
  std::vector<Node> nodes_;
  std::vector<Scope> scopes_;
  std::vector<const TemplateDefinition*> open_;
};
inline TemplateDraft::NodeId& operator++(TemplateDraft::NodeId& id) {
  return id = static_cast<TemplateDraft::NodeId>(static_cast<int>(id) + 1);
}
}  // namespace eng
