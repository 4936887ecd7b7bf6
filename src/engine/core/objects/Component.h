#pragma once
#include <cstdint>
#include <type_traits>

#include "engine/core/Tracked.h"
#include "engine/core/time/Running.h"

namespace engine {

class ComponentClass;
class SceneObject;
class Transform;

/// The steps that a component can override, a bit each in ClassInfo::steps.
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
constexpr uint16_t StepsOf();

/// A piece of behaviour on a scene object, made by its Add. What a class leaves out of these steps costs nothing.
class Component : public Tracked {
 public:
  Ref<SceneObject> Object() const;
  Ref<Transform> Place() const;
  /// Switching off stops the frame steps only; direct calls, notices, control events and routines go on.
  bool Enabled() const { return _enabled; }
  void SetEnabled(bool enabled);
  bool ActiveAndEnabled() const;
  /// Runs the routine's first step at once. It ends with this component, or when the object is switched off.
  Running StartRoutine(Routine routine);
  void StopAllRoutines();

 protected:
  virtual void OnWake() {}        // once, when the object is first active; also when switched off
  virtual void OnEnabled() {}     // begins to be switched on and active
  virtual void OnFirstFrame() {}  // once, before its first fixed, frame or late step
  virtual void OnFixedStep() {}
  virtual void OnFrame() {}
  virtual void OnLateFrame() {}
  virtual void DrawGui() {}  // the debug pass
  virtual void OnDisabled() {}
  virtual void OnDestroyed() {}  // once, and only when it has woken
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
  friend constexpr uint16_t StepsOf();
  enum class Stage : uint8_t { Asleep, Waking, Awake };  // waking: its batch has not come to the enabled steps yet

  /// Its object is active in a scene and not about to be destroyed.
  bool Runs() const;
  bool HasWoken() const { return _stage != Stage::Asleep; }
  /// One of its steps, if it overrides it, with a border.
  void Run(Steps step, bool flag = false);

  const ComponentClass* _class = nullptr;
  SceneObject* _object = nullptr;
  Component* _twin = nullptr;  // its copy, while a tree is copied
  RoutineHost _routines;
  Stage _stage = Stage::Asleep;
  bool _enabled = true;
  bool _on = false;        // between the enabled and the disabled step
  bool _started = false;   // past its first frame
  bool _joining = false;   // waits for its frame steps to begin
  bool _stepping = false;  // they have begun
};

/// Found out while compiling: an overridden step has another type than the component's own.
template <class T>
constexpr uint16_t StepsOf() {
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
