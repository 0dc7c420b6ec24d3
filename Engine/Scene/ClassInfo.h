// The description of a class that stands in templates. `DESCRIBED(Tank)` in the class announces it; its source file
// describes it with `CLASS(...)`, see Engine/Scene/Describe.h.
#pragma once
#include <cstdint>
#include <cstring>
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
struct AssetInfo {
  const char* name;
  std::uint32_t offset;
  const ClassInfo& (*type)();
  static void set(void* field, const void* asset) { std::memcpy(field, &asset, sizeof asset); }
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
  std::vector<AssetInfo> assets;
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

class PartRecorder {  // notes the parts and assets of one class while an instance is constructed for that purpose
 public:
  explicit PartRecorder(ClassInfo& type) : type(type), before_(std::exchange(current_, this)) {}
  PartRecorder(const PartRecorder&) = delete;
  ~PartRecorder() { current_ = before_; }
  static PartRecorder* current() { return current_; }
  static std::uint32_t offset(const Component* owner, const void* member) {
    return static_cast<std::uint32_t>(static_cast<const char*>(member) - reinterpret_cast<const char*>(owner));
  }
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
      r->type.parts.push_back({name, PartRecorder::offset(owner, this), &T::info, need == Optional});
  }
  Part(const Part&) = delete;
};

// Shared data that a class always reads, by its file or its name in a theme: Asset<Ranks> ranks{this, "ui/ranks.xml"}.
// Whether it exists is found out with the first template that has such a component.
template <class T>
class Asset {
 public:
  Asset(Component* owner, const char* name) {
    if (PartRecorder* r = PartRecorder::current()) [[unlikely]]
      r->type.assets.push_back({name, PartRecorder::offset(owner, this), &T::info});
  }
  Asset(const Asset&) = delete;
  const T* operator->() const { return asset_; }
  const T& operator*() const { return *asset_; }
  operator const T*() const { return asset_; }

 private:
  const T* asset_ = nullptr;  // its only member: see AssetInfo::set
};
}  // namespace eng
