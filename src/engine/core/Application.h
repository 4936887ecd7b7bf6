#pragma once
#include "engine/core/Callback.h"
#include "engine/core/time/Clock.h"
#include "engine/core/time/Running.h"

namespace engine {

/// What a frame does, in this order. Rooms join a phase when they start.
enum class FramePhase : uint8_t {
  Destructions,
  SceneChange,
  Answers,  // what was posted first, then transfers, loads and devices
  Tasks,
  Input,
  FirstSteps,
  FixedSteps,  // none to several a frame
  Navigation,
  Steps,
  Routines,
  Tweens,
  Timelines,
  Animators,
  Skeletons,
  VirtualCameras,
  LateSteps,
  FrameEnd,  // routines that wait for it
  Sound,
  SkeletonMeshes,
  Particles,
  Layout,
  Draw,
  DebugDraw,
  Count
};

/// What the program was started with.
struct StartOptions {
  std::string persistentFolder;      // the player's data; empty: the device's own
  std::string packageFolder;         // what is shipped; empty: beside the program
  std::shared_ptr<TimeSource> time;  // none: the device's
};

/// The running program: its frames, its pauses and its end.
class Application {
 public:
  /// Name, reason and stack text (which may be empty) of every error that reached a border.
  [[clang::no_destroy]] static constinit inline Listeners<void(const std::string&, const std::string&,
                                                               const std::string&)> Errors;
  [[clang::no_destroy]] static constinit inline Listeners<void()> LowMemory;

  /// Opens what the game needs in its first step: folders, preferences, resources, devices. The first scene is the
  /// caller's.
  static void Start(StartOptions options);
  /// One frame. Whoever calls it caps the seconds after a stall.
  static void Frame(double seconds);
  /// Ends everything and lets the process start again: tests do.
  static void End();

  /// Ends the program after this frame. May be called anywhere.
  static void Quit(int code = 0);
  /// True from the first quit step on.
  static bool Quitting();
  /// The code given to Quit; none while the program runs on.
  static std::optional<int> ExitCode();

  /// True on leaving the foreground, false on return; no frame runs in between.
  static void Pause(bool paused);
  static bool Paused();
  static void Focus(bool focused);

  /// Runs it in the next frame, in order of posting. From any thread; dropped once quitting has begun.
  static void Post(std::function<void()> step);
  static void AfterFirstScene(std::function<void()> step);

  /// A step that a room adds to a phase, until the application ends. Steps of one phase go in order of adding.
  static void AddStep(FramePhase phase, std::string name, std::function<void()> step);
  static RoutineRunner& Routines();
  static bool OnMainThread();

  static int TargetFrameRate();
  static void SetTargetFrameRate(int rate);
  static constexpr int NeverSleep = -1, SystemSleep = -2;
  static int ScreenSleep();
  static void SetScreenSleep(int seconds);
  static bool Playing() { return true; }
  static bool InEditor() { return false; }
};

}  // namespace engine
