#include "Engine/Scene/ClassInfo.h"
#include <algorithm>
#include <mutex>
#include <new>
#include "Engine/Scene/Describe.h"

namespace eng {
constinit thread_local PartRecorder* PartRecorder::current_ = nullptr;

static std::vector<ClassInfo*>& all() {
  static std::vector<ClassInfo*> classes;
  return classes;
}
const std::vector<ClassInfo*>& classes() { return all(); }
const ClassInfo* componentClass(std::string_view name) {
  auto it = std::ranges::find_if(all(), [&](const ClassInfo* c) { return c->make && c->name == name; });
  return it == all().end() ? nullptr : *it;
}

ClassInfo& addClass(const char* name, const ClassInfo* base) {
  auto& c = *new ClassInfo;  // lives as long as the program
  if (base)
    c = *base;
  c.name = name;
  c.wireName.clear();
  c.base = base;
  c.onObject = false;
  c.make = nullptr;
  all().push_back(&c);
  return c;
}

void completeClasses() {
  static std::once_flag once;
  std::call_once(once, [] {
    for (ClassInfo* c : all()) {
      if (!c->make)
        continue;
      if (componentClass(c->name) != c)
        throw std::logic_error("two component classes are called " + c->name);
      c->parts.clear();  // those of the base, which its constructor names again
      c->assets.clear();
      PartRecorder recorder(*c);
      const std::unique_ptr<char[]> memory(new char[c->size]);
      Component* made = c->make(memory.get());
      if (reinterpret_cast<char*>(made) != memory.get())
        throw std::logic_error(c->name + " must name its component base class before its interfaces");
      made->~Component();
    }
  });
}

const Field* ClassInfo::field(std::string_view fieldName) const {
  for (auto& f : fields)
    if (fieldName == f.name)
      return &f;
  return nullptr;
}

const ClassInfo& Component::info() {
  static const ClassInfo& type = []() -> ClassInfo& {
    ClassInfo& c = addClass("Component", nullptr);
    c.size = sizeof(Component);
    Describer<Component>{c}.field("enabled", &Component::enabled_);
    return c;
  }();
  return type;
}
const ClassInfo& SceneObject::info() {
  static const ClassInfo& type = []() -> ClassInfo& {
    ClassInfo& c = addClass("object", nullptr);
    c.size = sizeof(SceneObject);
    Describer<SceneObject> d{c};
    d.field("name", &SceneObject::name).field("active", &SceneObject::activeSelf_);
    d.field("position", &SceneObject::position).field("angle", &SceneObject::angle);
    d.field("scale", &SceneObject::scale).field("layer", &SceneObject::layer);
    return c;
  }();
  return type;
}
// The list is complete before the program's first engine, since several may begin on threads of their own.
[[maybe_unused]] static const ClassInfo& atStart = SceneObject::info();
}  // namespace eng
