#include "Measured.h"
#include "engine/motion/machines/ActionMachine.h"
#include "home/story/actions/FlowActions.h"
#include "home/story/screenplays/PauseManager.h"

namespace {

/// Measures a frame with several waiting state machines. The argument is their number. Each waits in an action that is
/// updated in every frame.
void WaitingMachines(benchmark::State& state) {
  Measured measured(state);
  PauseManager::Pause("held");
  for (int made = 0; made < state.range(0); ++made) {
    auto pause = std::make_shared<ScreenPlayPause>();
    pause->Key = "held";
    SceneObject::Make("Screenplay")->Add<ActionMachine>()->States = {{"wait", {pause}, {}}};
  }
  Application::Frame(1.0 / 60);
  measured.Run([] { Application::Frame(1.0 / 60); });
  PauseManager::Resume("held");
}
BENCHMARK(WaitingMachines)->Arg(0)->Arg(15);

}  // namespace
