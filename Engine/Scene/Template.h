// An object tree that is ready to be copied: where each object lies in one block of memory, and what is then set.
#pragma once
#include <functional>
#include <map>
#include <memory>
#include "Engine/Base/Colour.h"
#include "Engine/Scene/ClassInfo.h"

namespace eng {
struct TemplateFile;
struct TemplateDefinition;

class Template {
 public:
  struct Piece {
    const ClassInfo* type;  // SceneObject, or a component of the object before it
    std::uint32_t at;
    int parent;  // for objects: the parent's piece
  };
  struct Value {
    std::uint32_t at;
    void (*assign)(void*, const void*);
    std::unique_ptr<void, void (*)(void*)> value;
  };
  struct Link {
    std::uint32_t at;
    void (*link)(void*, Object*);
    std::uint32_t to;
    void (*clear)(void*);
  };
  struct Binding {
    std::uint32_t owner, at, to;
    const FieldType* type;
    const Operation* operation;
  };
  std::string name;        // its path below the folder of resources
  std::uint32_t id = 0;    // the hash of that path, which names it on the wire
  std::size_t number = 0;  // in the order in which the library has read them
  std::vector<Piece> pieces;
  std::vector<Value> values;
  std::vector<Link> links;
  std::vector<Binding> bindings;
  std::uint32_t bytes = 0;
};

struct TemplateError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// All templates and assets of one folder, each read when it is first wanted. Engines may share a library.
// Engine/Scene/README.md tells the notation.
class Library {
 public:
  enum Side { Server, Client };  // a server leaves out what is marked client="yes"; a host takes the client's side

  struct Written {  // a value that a template or asset sets
    const ClassInfo& type;
    std::string_view field, text;
    std::string expected;  // "a number"
    std::string place;     // "menu/hangar.xml:54: "
  };
  using Told = std::function<void(const Written&)>;  // hears of each value that is read, so that tests can judge it

  explicit Library(std::string folder, Side side = Client, std::vector<std::string> themes = {}, Told told = {});
  ~Library();
  Side side() const { return side_; }
  const std::string& folder() const { return folder_; }

  // "match/Tank.xml", "menu/hangar.xml#tank-card", or a name from a theme. Throws a TemplateError that names file and
  // line. None: only clients have it.
  const Template* find(std::string_view name);
  const Template& load(std::string_view name);               // the same, where none is an error
  const Template* withId(std::uint32_t id) const;            // of those that were read, or `announce`d
  std::size_t count() const { return byId_.size(); }         // of these
  void announce(const std::vector<std::string>& templates);  // reads them, so that all are found by their ids
  template <class T>
  const T& asset(std::string_view name) {  // "match/Timings.xml", or a name from a theme
    return *static_cast<const T*>(asset(T::info(), name));
  }
  const void* asset(const ClassInfo& type, std::string_view name);
  Colour colour(std::string_view name) const;  // of a theme
  std::map<std::string, Colour, std::less<>> colours() const;

 private:
  friend class TemplateDraft;
  friend struct Reading;
  TemplateFile& open(const std::string& path);
  void read(TemplateFile& file);
  void readAsset(TemplateFile& file, const void* xml);
  const Template* compiled(const TemplateDefinition& definition);
  struct Compiled {
    std::unique_ptr<Template> made;
    std::string error;
    bool onlyForClients = false;
  };
  std::string folder_;
  Side side_;
  Told told_;
  std::map<std::string, std::unique_ptr<TemplateFile>> files_;
  std::vector<TemplateFile*> themes_;
  std::map<const TemplateDefinition*, Compiled> templates_;
  std::map<std::uint32_t, const Template*> byId_;
};
}  // namespace eng
