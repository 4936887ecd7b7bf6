// The states of a group of characters that play automatic screenplays ("plots"); see AutoPlotFSM.
#pragma once
#include "home/story/plots/AutoPlotFSM.h"

class AutoPlotEndEvent;
class AutoPlotPauseEvent;
class AutoPlotResumeEvent;

class AutoPlotState : public Tracked, public MarlowFramework::FSMState {
 public:
  int GetUniqueId() const override;
  void TransitionTo(AutoPlotFSM::StateUID target);

  Ref<AutoPlotFSM> Fsm;
  AutoPlotFSM::StateUID Uid = AutoPlotFSM::StateUID::Initial;

 protected:
  void OnEnd(const AutoPlotEndEvent& e);
};

/// Base class of states that can be paused and ended by events.
class AutoPlotStateRunning : public AutoPlotState {
 public:
  void DoBeforeEntering(MarlowFramework::IFSMHost* host) override;
  void DoBeforeLeaving(MarlowFramework::IFSMHost* host) override;

 private:
  void OnPause(const AutoPlotPauseEvent& e);
};

/// Base class of states that call CanPrepareAgain() at regular intervals. When CanPrepareAgain() returns true, the
/// state machine goes back to the state Preparing.
class AutoPlotStateChecking : public AutoPlotStateRunning {
 public:
  void DoBeforeLeaving(MarlowFramework::IFSMHost* host) override;
  void Act(MarlowFramework::IFSMHost* host) override;

  float intervalCheck = 0.7f;

 protected:
  virtual bool CanPrepareAgain() = 0;

 private:
  float time = 0;
};

class AutoPlotStateInitial : public AutoPlotState {
 public:
  void Act(MarlowFramework::IFSMHost* host) override;
};

/// Waits for a random time, then chooses a plot (automatic screenplay).
class AutoPlotStatePreparing : public AutoPlotStateRunning {
 public:
  void DoBeforeEntering(MarlowFramework::IFSMHost* host) override;
  void DoBeforeLeaving(MarlowFramework::IFSMHost* host) override;
  void Act(MarlowFramework::IFSMHost* host) override;

 private:
  void OnWaitOver();

  std::optional<int> waitingTimerId;
  bool canCheckPlot = false;
};

/// No plot (automatic screenplay) can be played now. Waits until there is one.
class AutoPlotStatePrepareNull : public AutoPlotStateChecking {
 protected:
  bool CanPrepareAgain() override;
};

/// An actor of the chosen plot (automatic screenplay) is busy, hidden or missing. Waits for that actor.
class AutoPlotStatePrepareConflict : public AutoPlotStateChecking {
 public:
  void DoBeforeLeaving(MarlowFramework::IFSMHost* host) override;

 protected:
  bool CanPrepareAgain() override;
};

/// Plays the chosen plot (automatic screenplay). If the state machine leaves this state early, the screenplay
/// continues.
class AutoPlotStatePlaying : public AutoPlotStateRunning {
 public:
  void DoBeforeEntering(MarlowFramework::IFSMHost* host) override;
  void DoBeforeLeaving(MarlowFramework::IFSMHost* host) override;
  void Act(MarlowFramework::IFSMHost* host) override;

 private:
  void OnPlotEnd(bool isInterrupt);
};

/// Starts no new plots (automatic screenplays) until an AutoPlotResumeEvent. A running screenplay continues.
class AutoPlotStatePaused : public AutoPlotState {
 public:
  void DoBeforeEntering(MarlowFramework::IFSMHost* host) override;
  void DoBeforeLeaving(MarlowFramework::IFSMHost* host) override;

 private:
  void OnResume(const AutoPlotResumeEvent& e);
};

class AutoPlotStateEnded : public AutoPlotState {};
