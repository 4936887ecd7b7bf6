#pragma once
#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/core/objects/Component.h"
#include "engine/core/objects/SceneObject.h"

namespace MarlowFramework {

/// Base class of managers that are components. Their object survives scene changes. Instance() finds the manager in the
/// loaded scenes or creates it; a second copy destroys itself in OnWake(). An override of OnWake() must first call
/// Singleton::OnWake(), and return immediately if IsDuplicate is true.
template <class T>
class Singleton : public Component {
 public:
  /// Finds or creates the manager. Returns null only while the application quits, if the manager doesn't exist or has
  /// already run OnQuit().
  PROPERTY static Ref<T> Instance() {
    if (_instance) [[likely]]
      return _instance;
    return FindOrMake();
  }
  PROPERTY static Ref<T> EditorInstance() { return Instance(); }
  /// Returns true if the manager exists. Unlike Instance(), doesn't create it.
  PROPERTY static bool IsInstanceExist() {
    if (!_instance && !Application::Quitting()) _instance = FindFirstExact<T>();
    return static_cast<bool>(_instance);
  }
  /// Does nothing.
  static void ClearInstance() {}
  /// Does nothing. `Instance()->Touch()` creates the manager at a chosen moment.
  void Touch() {}
  static void Log(const std::string& log) {
    if (sIsDebug) engine::Log::Warning("[Singleton] : {0}", log);
  }

  static inline bool sIsDebug = false;
  bool IsDuplicate = false;

 protected:
  void OnWake() override {
    IsDuplicate = false;
    if (!_instance) _instance = FindFirstExact<T>();
    // `object` is null if it is already being destroyed. This happens if another manager on the same object was a
    // duplicate.
    Ref<SceneObject> object = Object();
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
    std::vector<Ref<T>> found = FindAllExact<T>();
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
