#pragma once
#include "framework/states/FSMSystem.h"
#include "framework/states/FSMTransition.h"
#include "home/story/plots/EAutoPlotLine.h"

class AutoPlotState;

/// Starts, pauses and ends the small scenes ("plots") that a group of characters plays on its own; see EAutoPlotLine.
class AutoPlotFSM : public Tracked, public MarlowFramework::FSMSystem {
 public:
  /// Ids of the states. A transition has the id of the state that it leads to.
  enum class StateUID { Initial = 1010, Preparing, PrepareNull, PrepareConflict, Playing, Paused, Ended };

  explicit AutoPlotFSM(EAutoPlotLine plotLine = EAutoPlotLine::Main);
  Ref<AutoPlotFSM> Setup();
  /// Doesn't take ownership of the state.
  void AddState(MarlowFramework::FSMState* s) override;
  void AddTransition(Ref<AutoPlotState> from, Ref<AutoPlotState> to);
  Shared<MarlowFramework::FSMTransition> GetTransition(StateUID id) const;
  bool IsInState(StateUID id) const;
  void StartFSM();
  /// Calls DoBeforeEntering() of the current state.
  void Init();
  void Update();
  /// Starts a new random waiting time before the next plot (automatic screenplay). Needed after
  /// AutoPlotAIManager::Reset(), which leaves the current state without entering another. If this state machine is
  /// paused, it stays paused.
  void RestartWaiting();

  EAutoPlotLine PlotLine;
  bool IsStart = false;
  std::string conflictActor;  // the busy actor that the state PrepareConflict waits for

 private:
  Table<StateUID, Shared<AutoPlotState>> _states;
  Table<int, Shared<MarlowFramework::FSMTransition>> mTranstions;
};
