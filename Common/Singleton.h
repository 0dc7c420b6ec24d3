// Components of which each engine has one, found without a reference: SoundManager::Instance().PlayClick();
//
//   class SoundManager : public ResourceSingleton<SoundManager> {
//     DESCRIBED(SoundManager)
//     void OnCreated() override;  // in place of `created`
//   };
//   CLASS(SoundManager, eng::Component) {}
//
// A Singleton is found in the scene, else made on an object of its own. A ResourceSingleton is found in the scene, else
// made from its template "Prefabs/SoundManager.xml". Both survive a change of the scene, and take their object along:
// in a scene a Singleton stands on one that holds nothing else.
#pragma once
#include "Common/SceneObjectExtensions.h"
#include "Engine/Tasks/Waits.h"

namespace Quarnel::Common {
template <class T>
class SingletonBase : public eng::Component {
 protected:
  virtual void OnCreated() {}  // once, for the instance that the others find

  struct Registered {
    eng::Ref<T> instance;
    eng::Pin memory;  // also after its end, until another one takes its place
    bool known = false;
  };
  static Registered& Registry() { return eng::the<Registered>(); }
  static T& Register(T& instance) {
    Registry() = {&instance, eng::Pin(instance.memoryBlock()), true};
    return instance;
  }
  static T* FindInstance() {
    Registered& registered = Registry();
    if (registered.instance)
      return registered.instance.get();
    T* found = eng::Engine::current().first<T>();
    return found ? &Register(*found) : nullptr;
  }
  static bool HasOther(const eng::Component& component) {
    const T* instance = Registry().instance.get();
    return instance && instance != &component;
  }
  // At the end of the frame: before that, hooks of the template that holds it may still have to run.
  eng::Task<> SurviveSceneChange() {
    co_await eng::endOfFrame();
    object().setParent(eng::Engine::current().root(), eng::Keep::World);
  }
};

template <class T>
class Singleton : public SingletonBase<T> {
 public:
  static T& Instance() {  // the last one also after its end, when there is no other
    if (T* found = Base::FindInstance())
      return *found;
    if (Base::Registry().known)
      return *Base::Registry().instance;
    return CreateNewSceneObject<T>(T::info().name, true);
  }
  bool dontDestroyOnLoad = true;  // false: ends with its scene

 protected:
  void created() override {
    if (Base::HasOther(*this))
      return this->object().destroy();
    const eng::SceneObject& holder = this->object();
    if (dontDestroyOnLoad && (!holder.children().empty() || holder.template allBelow<eng::Component>().size() > 1))
      throw std::logic_error(holder.path() + " would survive the scene with all that it holds: give " + T::info().name +
                             " an object of its own");
    Base::Register(static_cast<T&>(*this));
    if (dontDestroyOnLoad)
      this->run(this->SurviveSceneChange());
    this->OnCreated();
  }

 private:
  using Base = SingletonBase<T>;
};

template <class T>
class ResourceSingleton : public SingletonBase<T> {
 public:
  static T& Instance() {
    if (T* found = Base::FindInstance())
      return *found;
    auto& engine = eng::Engine::current();
    const std::string name = "Prefabs/" + T::info().name + ".xml";
    eng::SceneObject& object = engine.make(name, &engine.root());
    if (T* made = object.get<T>())
      return Base::Register(*made);
    object.destroy();
    throw std::logic_error(name + " has no " + T::info().name);
  }

 protected:
  void created() override {
    if (Base::HasOther(*this))  // a second one stays, but nobody finds it
      return;
    Base::Register(static_cast<T&>(*this));
    if (this->object().parent() == &eng::Engine::current().scene())
      this->run(this->SurviveSceneChange());
    this->OnCreated();
  }

 private:
  using Base = SingletonBase<T>;
};
}  // namespace Quarnel::Common
