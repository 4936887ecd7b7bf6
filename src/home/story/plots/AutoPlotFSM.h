#pragma once
#include "framework/states/FSMSystem.h"
#include "framework/states/FSMTransition.h"
#include "home/story/plots/EAutoPlotLine.h"

class AutoPlotState;

/// One line of plots.
class AutoPlotFSM : public Tracked, public MarlowFramework::FSMSystem {
 public:
  /// The transition to a state has the state's number.
  enum class StateUID { Initial = 1010, Preparing, PrepareNull, PrepareConflict, Playing, Paused, Ended };

  explicit AutoPlotFSM(EAutoPlotLine plotLine = EAutoPlotLine::Main);
  Ref<AutoPlotFSM> Setup();
  void AddState(MarlowFramework::FSMState* s) override;
  void AddTransition(Ref<AutoPlotState> from, Ref<AutoPlotState> to);
  Shared<MarlowFramework::FSMTransition> GetTransition(StateUID id) const;
  bool IsInState(StateUID id) const;
  void StartFSM();
  /// Enters the current state.
  void Init();
  void Update();
  /// After its state was left without a transition. A paused line stays paused.
  void WaitAnew();

  EAutoPlotLine PlotLine;
  bool IsStart = false;
  std::string conflictActor;  // whom PrepareConflict waits for

 private:
  Table<StateUID, Shared<AutoPlotState>> _states;
  Table<int, Shared<MarlowFramework::FSMTransition>> mTranstions;
};
