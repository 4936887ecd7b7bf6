#include "Measured.h"
#include "engine/motion/machines/ActionMachine.h"
#include "home/story/actions/FlowActions.h"
#include "home/story/screenplays/PauseManager.h"

namespace {

/// A frame in which so many machines wait, each on an action that is stepped.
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
