#pragma once
#include <cstdint>
#include <type_traits>

#include "engine/core/Tracked.h"
#include "engine/core/time/Running.h"

namespace engine {

class ComponentClass;
class SceneObject;
class Transform;

/// The event functions ("steps") that a component can override. ClassInfo::steps has a bit for each.
enum Steps : uint16_t {
  StepWake = 1 << 0,
  StepEnabled = 1 << 1,
  StepFirstFrame = 1 << 2,
  StepFixed = 1 << 3,
  StepFrame = 1 << 4,
  StepLateFrame = 1 << 5,
  StepGui = 1 << 6,
  StepDisabled = 1 << 7,
  StepDestroyed = 1 << 8,
  StepPause = 1 << 9,
  StepFocus = 1 << 10,
  StepQuit = 1 << 11
};
template <class T>
constexpr uint16_t OverriddenSteps();

/// Base class of components, which give a scene object its behaviour. SceneObject::Add() creates them. Event functions
/// that a class doesn't override cost nothing.
class Component : public Tracked {
 public:
  Ref<SceneObject> Object() const;
  Ref<Transform> GetTransform() const;
  /// A disabled component gets no frame steps, such as OnFrame(). Direct calls, SceneObject::CallOnComponentsInTree(),
  /// events of controls and routines still work.
  bool Enabled() const { return _enabled; }
  void SetEnabled(bool enabled);
  bool ActiveAndEnabled() const;
  /// Starts a routine and runs it until its first wait. The routine is stopped when this component is destroyed or its
  /// object becomes inactive.
  Running StartRoutine(Routine routine);
  void StopAllRoutines();

 protected:
  /// Called once, when the object becomes active for the first time, even if the component is disabled.
  virtual void OnWake() {}
  /// Called whenever ActiveAndEnabled() becomes true.
  virtual void OnEnabled() {}
  /// Called once, before the first OnFixedStep(), OnFrame() or OnLateFrame().
  virtual void OnFirstFrame() {}
  virtual void OnFixedStep() {}
  virtual void OnFrame() {}
  virtual void OnLateFrame() {}
  virtual void DrawGui() {}  // for debug drawing, at the end of the frame
  virtual void OnDisabled() {}
  virtual void OnDestroyed() {}  // called once, but only if OnWake() was called
  virtual void OnPause(bool) {}
  virtual void OnFocus(bool) {}
  virtual void OnQuit() {}

 private:
  friend class ComponentBatch;
  friend class ComponentCast;
  friend class Life;
  friend class Notice;
  friend class SceneObject;
  friend class Transform;
  friend class TreeCopy;
  friend class TreeReader;
  friend struct StepLists;
  friend struct World;
  template <class T>
  friend constexpr uint16_t OverriddenSteps();
  /// Asleep: OnWake() was not called yet, or OnDestroyed() was called. Waking: OnWake() was called, but not yet for all
  /// components that wake together. Active: OnEnabled() was called, and OnDisabled() was not called since. Inactive:
  /// awake, but not active.
  enum class Stage : uint8_t { Asleep, Waking, Inactive, Active };
  /// Whether the component gets frame steps, such as OnFrame(). Joining: not yet, but the next call of
  /// StepLists::StartNewComponents() changes this to On.
  enum class Stepping : uint8_t { Off, Joining, On };

  /// Returns true if the object is active, in a scene and not being destroyed.
  bool HasActiveObject() const;
  bool HasWoken() const { return _stage != Stage::Asleep; }
  /// Calls an event function if the class overrides it. Catches and logs exceptions.
  void Run(Steps step, bool flag = false);

  const ComponentClass* _class = nullptr;
  SceneObject* _object = nullptr;
  Component* _copy = nullptr;  // the copy of this component, while TreeCopy copies its object
  RoutineHost _routines;
  Stage _stage = Stage::Asleep;
  Stepping _stepping = Stepping::Off;
  bool _enabled = true;  // set by SetEnabled(); the component is only active if its object is active, too
  bool _hadFirstFrame = false;
};

/// Returns the event functions that T overrides, as bits of Steps. Works at compile time: if T overrides OnWake(),
/// &T::OnWake is a pointer to a member of T, and not of Component.
template <class T>
constexpr uint16_t OverriddenSteps() {
  auto bit = [](bool own, Steps step) { return own ? 0 : step; };
  using Plain = void (Component::*)();
  using Flag = void (Component::*)(bool);
  return static_cast<uint16_t>(bit(std::is_same_v<decltype(&T::OnWake), Plain>, StepWake) |
                               bit(std::is_same_v<decltype(&T::OnEnabled), Plain>, StepEnabled) |
                               bit(std::is_same_v<decltype(&T::OnFirstFrame), Plain>, StepFirstFrame) |
                               bit(std::is_same_v<decltype(&T::OnFixedStep), Plain>, StepFixed) |
                               bit(std::is_same_v<decltype(&T::OnFrame), Plain>, StepFrame) |
                               bit(std::is_same_v<decltype(&T::OnLateFrame), Plain>, StepLateFrame) |
                               bit(std::is_same_v<decltype(&T::DrawGui), Plain>, StepGui) |
                               bit(std::is_same_v<decltype(&T::OnDisabled), Plain>, StepDisabled) |
                               bit(std::is_same_v<decltype(&T::OnDestroyed), Plain>, StepDestroyed) |
                               bit(std::is_same_v<decltype(&T::OnPause), Flag>, StepPause) |
                               bit(std::is_same_v<decltype(&T::OnFocus), Flag>, StepFocus) |
                               bit(std::is_same_v<decltype(&T::OnQuit), Plain>, StepQuit));
}

}  // namespace engine
