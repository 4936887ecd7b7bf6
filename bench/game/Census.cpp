#include "Probes.h"
#include "engine/motion/machines/ActionMachine.h"
#include "framework/MarlowEventManager.h"
#include "framework/timers/FrameTimer.h"
#include "framework/timers/TimerUtility.h"
#include "home/story/screenplays/ActorController.h"
#include "home/story/screenplays/ScreenplayManager.h"

int TrackedThings() { return static_cast<int>(Tracked::_liveIds.size() - Tracked::_freeSlots.size()) - 1; }

int BusListeners() {
  size_t count = 0;
  for (const auto& [topic, list] : MarlowFramework::MarlowEventManager::instance()->delegates) count += list->Count();
  return static_cast<int>(count);
}

int RunningTimers() {
  size_t count = MarlowFramework::FrameTimer::Instance()->_worker._waitingTimers.size();
  for (auto* set : {&TimerUtility::Instance()->_visual, &TimerUtility::Instance()->_logic})
    count += set->running.size() + set->waiting.size();
  return static_cast<int>(count);
}

int64_t ScreenplayProgress() {
  if (!ScreenplayManager::IsInstanceExist()) return 0;
  int64_t sum = 0;
  for (Ref<ActorController> screenplay : ScreenplayManager::Instance()->ActorControllerList) {
    if (!screenplay) continue;
    sum += int64_t{screenplay->Id()} << 32;
    for (Ref<ActionMachine> machine : screenplay->ActorFsmList) sum += machine->_entryFrame;
  }
  return sum;
}
