#pragma once
#include "engine/core/Core.h"

namespace trial {

/// Records each of its callbacks as "name step", such as "a wake", and then runs what the test has planned for this
/// step.
class Witness : public Component {
 public:
  static inline std::vector<std::string> Noted;
  static inline Table<std::string, std::function<void(Witness&)>> Plans;
  static void Reset();
  /// Returns the steps since the last call: "a wake, b wake, a on". `wanted` limits them to certain steps, such as
  /// "wake on". If `wanted` is empty, returns all steps.
  static std::string TakeSteps(std::string_view wanted = {});
  int Count = 0;
  Ref<Witness> Friend;
  std::vector<Ref<SceneObject>> Others;

 protected:
  void OnWake() override;
  void OnEnabled() override;
  void OnFirstFrame() override;
  void OnFixedStep() override;
  void OnFrame() override;
  void OnLateFrame() override;
  void DrawGui() override;
  void OnDisabled() override;
  void OnDestroyed() override;
  void OnPause(bool paused) override;
  void OnFocus(bool focused) override;
  void OnQuit() override;
  void OnSpawned();

 private:
  void Note(const std::string& step);
  std::string _name;
};

/// A Witness that is updated before the components of other classes in each frame.
class EarlyWitness : public Witness {
 public:
  static constexpr int FrameOrder = -5;
};

struct Greeter {
  virtual ~Greeter() = default;
  virtual std::string Greet() = 0;
};

/// A component that has no functions that run in every frame.
class Quiet : public Component, public Greeter {
 public:
  std::string Greet() override { return "hush"; }
};

class Ticker : public Component {
 public:
  int Frames = 0;

 protected:
  void OnFrame() override { ++Frames; }
};

}  // namespace trial
