// What the engine knows of a class that stands in templates. `DESCRIBED(Tank)` in the class announces it; its source
// file describes it with `CLASS(...)`, see Engine/Scene/Describe.h.
#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>
#include "Engine/Scene/Object.h"

namespace eng {
class Component;
struct ClassInfo;
struct FieldType;
struct NetClass;
template <class T>
struct Describer;

struct Field {
  const char* name;
  std::uint32_t offset;
  const FieldType* type;
};
struct Operation {  // what an event in a template may call
  const char* name;
  const void* argument;  // identifies its type
  void (*call)(Component& target, const void* argument);
};
struct PartInfo {
  const char* name;
  std::uint32_t offset;
  const ClassInfo& (*target)();
  bool optional;
};

struct ClassInfo {
  std::string name;      // the element in templates
  std::string wireName;  // what calls say for it between processes; only classes that calls name have one
  const ClassInfo* base = nullptr;
  std::uint32_t size = 0;
  Component* (*make)(void* memory) = nullptr;  // none for abstract classes and assets
  void* (*makeAsset)() = nullptr;
  void (*dropAsset)(void*) = nullptr;
  bool replicated = false, onlyForClients = false, onObject = false;
  bool hasCreated = false, hasDisplay = false, hasUpdate = false, hasLateUpdate = false, hasContentsChanged = false;
  std::vector<Field> fields;  // these lists begin with those of the base class
  std::vector<Operation> operations;
  std::vector<PartInfo> parts;
  const ClassInfo& (*beside)() = nullptr;  // a component that its object gets as well
  void (*prepare)(Component&) = nullptr;   // right after its construction
  std::shared_ptr<NetClass> net;           // replicated fields and calls, for Engine/Net

  const Field* field(std::string_view fieldName) const;
  bool is(const ClassInfo& other) const {
    for (const ClassInfo* c = this; c; c = c->base)
      if (c == &other)
        return true;
    return false;
  }
};

// All described classes, complete before the first engine starts.
const std::vector<ClassInfo*>& classes();
const ClassInfo* componentClass(std::string_view name);  // by its short name

#define DESCRIBED(T)                         \
 public:                                     \
  using Self = T;                            \
  static const eng::ClassInfo& info();       \
                                             \
 private:                                    \
  friend struct eng::Describer<T>;           \
  static void describe(eng::Describer<T> c); \
                                             \
 public:

// A part of the own template, found by its name before the first hook: Part<Button> apply{this, "apply"};
enum Need { Needed, Optional };

class PartRecorder {  // notes the parts of one class while an instance is constructed for that purpose
 public:
  explicit PartRecorder(ClassInfo& type) : type(type), before_(std::exchange(current_, this)) {}
  PartRecorder(const PartRecorder&) = delete;
  ~PartRecorder() { current_ = before_; }
  static PartRecorder* current() { return current_; }
  ClassInfo& type;

 private:
  static constinit thread_local PartRecorder* current_;
  PartRecorder* before_;
};

template <class T>
class Part : public Ref<T> {
 public:
  Part(Component* owner, const char* name, Need need = Needed) {
    if (PartRecorder* r = PartRecorder::current()) [[unlikely]]
      r->type.parts.push_back(
          {name, static_cast<std::uint32_t>(reinterpret_cast<char*>(this) - reinterpret_cast<char*>(owner)), &T::info,
           need == Optional});
  }
  Part(const Part&) = delete;
};
}  // namespace eng
