// Makes a Template from its text: each element becomes an object or a component in a draft, where everything is still
// text; then the draft is checked, its texts are parsed, and it becomes the Template. For the loader only.
#pragma once
#include "Engine/Scene/TemplateFile.h"

namespace eng {
class TemplateDraft {
 public:
  explicit TemplateDraft(Library& library) : library_(library) {}

  struct Place {  // where a text was written: names in it mean the objects of that template
    const TemplateFile* file;
    pugi::xml_node xml;
    int scope, node;
  };
  const TemplateDefinition* named(std::string_view name, const TemplateFile& file) const;
  const TemplateDefinition& definition(std::string_view name, const Place& at) const;  // or an error at that place
  void compile(const TemplateDefinition& definition, Template& into);

 private:
  struct Text {
    std::string text;
    Place at;
  };
  using Texts = std::map<std::string, Text, std::less<>>;
  struct Env {  // what the texts of an element can mention
    const TemplateFile* file;
    int scope;
    const Texts* values;
  };
  struct Layer {  // an element, or a <change> of it
    pugi::xml_node xml;
    Env env;
  };
  struct Piece {
    const ClassInfo* type;
    Place at;
    Texts fields;
    std::uint32_t offset = 0;
  };
  struct Node {
    std::string name;
    int parent, scope, inner;   // the template in whose text it stands, and its own
    bool client, left;          // left out: only clients have it
    std::vector<Piece> pieces;  // the object itself, then its components
  };
  struct Change {
    Layer layer;
    bool found;  // the part that it changes
  };
  struct Scope {
    Place usedAt;
    int root;
    std::vector<Change> changes;
  };

  // ---- from elements to the draft
  [[noreturn]] void fail(const Place& at, const std::string& what) const;
  std::vector<const TemplateDefinition*> chain(const TemplateDefinition& last, const Place& at) const;
  bool onlyForClients(const TemplateFile& f) const;
  Text fill(std::string_view raw, const Env& env, pugi::xml_node x, int node) const;
  void object(std::vector<Layer> layers, int parent, bool client, bool left);
  void build(std::vector<const TemplateDefinition*> from, std::vector<Layer> layers, Texts given,
             const std::string& name, int parent, bool client, bool left, Place at);
  void checkValue(const TemplateDefinition& d, const char* name, const Place& at) const;
  void collect(const Layer& l, int scope);
  void contents(const Layer& l, int me, int scope, bool client, bool left);
  void component(pugi::xml_node x, const Env& env, const Place& at, bool client, bool left);
  Piece& piece(int node, const ClassInfo& type, const Place& at);
  void refuseOnServer(const ClassInfo& type, bool client, const Place& at) const;
  std::vector<std::string> namesIn(int scope) const;

  // ---- from the draft to the template
  int find(std::string_view path, const Place& from, std::string& error) const;
  bool below(int node, int top) const;
  std::uint32_t target(std::string_view path, const Place& from, const ClassInfo& type, const std::string& who) const;
  void bind(Template& t, std::string_view text, const Place& from, const Piece& owner, const Field& f) const;
  void finish(Template& t);
  void connect(Template& t, const Piece& p, const PartInfo& part, const Place& from);
  void set(Template& t, const Piece& p, const Field& f, const Text& text);

  Node& node(int index) { return nodes_[static_cast<std::size_t>(index)]; }
  const Node& node(int index) const { return nodes_[static_cast<std::size_t>(index)]; }
  Scope& scope(int index) { return scopes_[static_cast<std::size_t>(index)]; }
  const Scope& scope(int index) const { return scopes_[static_cast<std::size_t>(index)]; }

  Library& library_;
  std::vector<Node> nodes_;
  std::vector<Scope> scopes_;
  std::vector<const TemplateDefinition*> open_;
};
}  // namespace eng
