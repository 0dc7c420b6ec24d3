// Describes classes, in their source files:
//
//   CLASS(Button, eng::Component) {
//     c.field("look", &Self::look);        // what templates set: a number, a text, an enumeration, a colour, a list,
//                                          // an asset, a template, or a Ref<...> to something in the same template
//     c.field("click", &Self::click);      // a Stream<...> or Event<...>: templates bind it to operations
//     c.operation<&Self::Press>("Press");  // what events may call
//   }
//   ASSET(TankSettings) { c.field("reload", &Self::reload); }   // shared data in a file of its own
//
// A Part<T> and an Asset<T> need no line.
#pragma once
#include "Engine/Scene/Component.h"
#include "Engine/Scene/FieldText.h"

namespace eng {
ClassInfo& addClass(const char* name, const ClassInfo* base);
void completeClasses();  // once, before the first template is read

template <class T>
inline constexpr char typeTag = 0;
template <class T>
constexpr const void* tagOf() {
  if constexpr (std::is_void_v<T>)
    return nullptr;
  else
    return &typeTag<std::decay_t<T>>;
}

// How a template sets a field. Exactly one group of functions is there.
struct FieldType {
  // values
  std::string (*expected)(const Reading&) = nullptr;  // "a number"
  void* (*read)(const Reading&, std::string_view text) = nullptr;
  void (*drop)(void* value) = nullptr;
  void (*assign)(void* field, const void* value) = nullptr;
  // references
  const ClassInfo& (*target)() = nullptr;
  void (*link)(void* field, Object* to) = nullptr;
  void (*clear)(void* field) = nullptr;
  bool many = false;
  // events
  const void* argument = nullptr;
  void (*bind)(Component& owner, void* field, Component& target, const Operation&) = nullptr;
};

// A field that wraps its value has a type `Value` and a member `value`, which the template sets without telling
// anybody.
template <class F>
struct ValueIn {
  using Type = F;
  static F& of(F& field) { return field; }
};
template <class F>
  requires requires(F f) {
    typename F::Value;
    f.value;
  }
struct ValueIn<F> {
  using Type = typename F::Value;
  static Type& of(F& field) { return field.value; }
};
template <class F>
struct FieldTypeOf {
  using Value = typename ValueIn<F>::Type;
  static void* read(const Reading& r, std::string_view text) {
    auto value = std::make_unique<Value>();
    return TextOf<Value>::read(r, text, *value) ? value.release() : nullptr;
  }
  static void drop(void* value) { delete static_cast<Value*>(value); }
  static void assign(void* field, const void* value) {
    ValueIn<F>::of(*static_cast<F*>(field)) = *static_cast<const Value*>(value);
  }
  static constexpr FieldType type{
      .expected = &TextOf<Value>::expected, .read = &read, .drop = &drop, .assign = &assign};
};
template <class T>
struct FieldTypeOf<Ref<T>> {
  static void link(void* field, Object* to) { static_cast<Ref<T>*>(field)->set(to); }
  static void clear(void* field) { *static_cast<Ref<T>*>(field) = {}; }
  static constexpr FieldType type{.target = &T::info, .link = &link, .clear = &clear};
};
template <class T>
struct FieldTypeOf<std::vector<Ref<T>>> {
  static void link(void* field, Object* to) { static_cast<std::vector<Ref<T>>*>(field)->emplace_back().set(to); }
  static void clear(void* field) { static_cast<std::vector<Ref<T>>*>(field)->clear(); }
  static constexpr FieldType type{.target = &T::info, .link = &link, .clear = &clear, .many = true};
};
template <class E, class T>
struct EventFieldType {
  static void bind(Component& owner, void* field, Component& target, const Operation& operation) {
    auto& event = *static_cast<E*>(field);
    Ref<Component> to(&target);
    if constexpr (std::is_void_v<T>)
      owner.whileAlive().on(event, [to, &operation] { to ? operation.call(*to, nullptr) : void(); });
    else
      owner.whileAlive().on(event, [to, &operation](const T& v) { to ? operation.call(*to, &v) : void(); });
  }
  static constexpr FieldType type{.argument = tagOf<T>(), .bind = &bind};
};
template <class T>
struct FieldTypeOf<Stream<T>> : EventFieldType<Stream<T>, T> {};
template <class T>
struct FieldTypeOf<Event<T>> : EventFieldType<Event<T>, T> {};

template <class S, class M>
std::uint32_t offsetOf(M S::* member) {
  auto* s = reinterpret_cast<S*>(0x10000);
  return static_cast<std::uint32_t>(reinterpret_cast<char*>(&(s->*member)) - reinterpret_cast<char*>(s));
}

template <class S>
struct Describer {
  ClassInfo& type;

  template <class F, class B>
  Describer& field(const char* name, F B::* member) {
    type.fields.push_back({name, offsetOf(static_cast<F S::*>(member)), &FieldTypeOf<F>::type});
    return *this;
  }
  template <auto Member>
  Describer& operation(const char* name) {
    return add<Member>(name, Member);
  }
  Describer& wireName(const char* name) {  // stands first: the calls below it begin with that name
    type.wireName = name;
    return *this;
  }
  template <class T>
  Describer& beside() {  // its object has a T as well
    type.beside = &T::info;
    return *this;
  }
  Describer& onObject() {  // its fields are written as attributes of the object itself
    type.onObject = true;
    return *this;
  }
  // Replicated fields and calls, in the order in which they travel: see Engine/Net/Describe.h.
  template <auto Hook = nullptr, class F, class B>
  Describer& sync(F B::* member);
  template <class F, class B>
  Describer& lazySync(F B::* member);
  template <auto Run, class F, class B>
  Describer& command(const char* name, F B::* member, int channel = 0);
  template <auto Run, class F, class B>
  Describer& clientCall(const char* name, F B::* member);

  static ClassInfo& component(const char* name, const ClassInfo& base, bool onlyForClients) {
    ClassInfo& type = addClass(name, &base);
    type.size = sizeof(S);
    type.onlyForClients = onlyForClients;
    if constexpr (!std::is_abstract_v<S>)
      type.make = [](void* memory) -> Component* { return new (memory) S; };
    using Hook = void (Component::*)();
    type.hasCreated = !std::is_same_v<decltype(&S::created), Hook>;  // no call for what is not overridden
    type.hasDisplay = !std::is_same_v<decltype(&S::display), Hook>;
    type.hasUpdate = !std::is_same_v<decltype(&S::update), Hook>;
    type.hasLateUpdate = !std::is_same_v<decltype(&S::lateUpdate), Hook>;
    type.hasContentsChanged = !std::is_same_v<decltype(&S::contentsChanged), Hook>;
    S::describe(Describer{type});
    return type;
  }
  static ClassInfo& asset(const char* name, bool onlyForClients) {
    ClassInfo& type = addClass(name, nullptr);
    type.onlyForClients = onlyForClients;
    type.makeAsset = []() -> void* { return new S; };
    type.dropAsset = [](void* asset) { delete static_cast<S*>(asset); };
    S::describe(Describer{type});
    return type;
  }

 private:
  template <auto Member, class B>
  Describer& add(const char* name, void (B::*)()) {
    type.operations.push_back({name, nullptr, [](Component& c, const void*) { (static_cast<S&>(c).*Member)(); }});
    return *this;
  }
  template <auto Member, class B, class A>
  Describer& add(const char* name, void (B::*)(A)) {
    type.operations.push_back({name, tagOf<A>(), [](Component& c, const void* argument) {
                                 (static_cast<S&>(c).*Member)(*static_cast<const std::decay_t<A>*>(argument));
                               }});
    return *this;
  }
};

#define DESCRIPTION(T, MAKE)                                               \
  const eng::ClassInfo& T::info() {                                        \
    static const eng::ClassInfo& type = eng::Describer<T>::MAKE;           \
    return type;                                                           \
  }                                                                        \
  [[maybe_unused]] static const eng::ClassInfo& registered##T = T::info(); \
  void T::describe([[maybe_unused]] eng::Describer<T> c)
#ifndef ENG_ONLY_CLIENTS  // the build sets it to true for the folders that the match server does not link
#define ENG_ONLY_CLIENTS false
#endif
#define CLASS(T, Base) DESCRIPTION(T, component(#T, Base::info(), ENG_ONLY_CLIENTS))
#define ASSET(T) DESCRIPTION(T, asset(#T, ENG_ONLY_CLIENTS))
}  // namespace eng
