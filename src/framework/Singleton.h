#pragma once
#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/core/objects/Component.h"
#include "engine/core/objects/SceneObject.h"

namespace MarlowFramework {

/// Base of managers that stand on a scene object and outlive every scene. The one live instance is found in the scenes
/// or made at the first question; a second copy destroys itself on waking. A manager with a wake step of its own runs
/// this one first and returns at once when IsDuplicate is set.
template <class T>
class Singleton : public Component {
 public:
  /// None only once the application quits: then nothing is made any more, and a manager is gone after its quit step.
  PROPERTY static Ref<T> Instance() {
    if (_instance) [[likely]]
      return _instance;
    return FindOrMake();
  }
  PROPERTY static Ref<T> EditorInstance() { return Instance(); }
  /// Makes none.
  PROPERTY static bool IsInstanceExist() {
    if (!_instance && !Application::Quitting()) _instance = FindFirst<T>();
    return static_cast<bool>(_instance);
  }
  static void ClearInstance() {}
  /// Calling it on Instance brings a manager into being at a chosen moment.
  void Touch() {}
  static void Log(const std::string& log) {
    if (sIsDebug) engine::Log::Warning("[Singleton] : {0}", log);
  }

  static inline bool sIsDebug = false;
  bool IsDuplicate = false;

 protected:
  void OnWake() override {
    IsDuplicate = false;
    if (!_instance) _instance = FindFirst<T>();
    Ref<SceneObject> object = Object();  // none when another manager on it was a second copy
    if (!object || (_instance && _instance->Object() != object)) {
      Log("Duplicate SingleTon : " + TypeOf<T>().name);
      if (object) object->Destroy();
      IsDuplicate = true;
      return;
    }
    object->KeepAcrossScenes();
  }
  void OnQuit() override { _instance = nullptr; }

 private:
  static Ref<T> FindOrMake() {
    if (Application::Quitting()) {
      Log("Instance '" + TypeOf<T>().name +
          "' already destroyed on application quit. Won't create again - returning null.");
      return {};
    }
    std::vector<Ref<T>> found = FindAll<T>();
    if (found.size() > 1) {
      Log("Something went really wrong  - there should never be more than 1 singleton! Reopenning the scene might fix "
          "it.");
      for (const Ref<T>& one : found) Log("They Are : " + one->Object()->Name());
    }
    if (!found.empty()) {
      _instance = found.front();
      Log("Using instance already created: " + _instance->Object()->Name());
    } else {
      _instance = SceneObject::Make("(singleton) " + TypeOf<T>().name)->template Add<T>();
    }
    _instance->Object()->KeepAcrossScenes();
    return _instance;
  }

  static inline Ref<T> _instance;
};

}  // namespace MarlowFramework
