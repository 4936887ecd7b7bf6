#pragma once
#include "engine/core/Core.h"

namespace trial {

/// Notes each of its steps as "name step", then does what the test has planned for it.
class Witness : public Component {
 public:
  static inline std::vector<std::string> Noted;
  static inline Table<std::string, std::function<void(Witness&)>> Plans;
  static void Reset();
  /// What was noted since the last time, with commas; of all steps or of these: "wake on".
  static std::string Steps(std::string_view wanted = {});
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

/// Runs before the others.
class EarlyWitness : public Witness {
 public:
  static constexpr int FrameOrder = -5;
};

struct Greeter {
  virtual ~Greeter() = default;
  virtual std::string Greet() = 0;
};

/// Has no frame steps.
class Quiet : public Component, public Greeter {
 public:
  std::string Greet() override { return "hush"; }
};

/// Counts its frames.
class Ticker : public Component {
 public:
  int Frames = 0;

 protected:
  void OnFrame() override { ++Frames; }
};

}  // namespace trial
