// The states of a line of plots.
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

/// One that a pause or the end interrupts.
class AutoPlotStateRunning : public AutoPlotState {
 public:
  void DoBeforeEntering(MarlowFramework::IFSMHost* host) override;
  void DoBeforeLeaving(MarlowFramework::IFSMHost* host) override;

 private:
  void OnPause(const AutoPlotPauseEvent& e);
};

/// One that looks from time to time whether the line can prepare again.
class AutoPlotStateChecking : public AutoPlotStateRunning {
 public:
  void DoBeforeLeaving(MarlowFramework::IFSMHost* host) override;
  void Act(MarlowFramework::IFSMHost* host) override;

  float intervalCheck = 0.7f;

 protected:
  virtual bool IsOver() = 0;

 private:
  float time = 0;
};

class AutoPlotStateInitial : public AutoPlotState {
 public:
  void Act(MarlowFramework::IFSMHost* host) override;
};

/// Waits a random time, then picks a plot.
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

/// No plot fits.
class AutoPlotStatePrepareNull : public AutoPlotStateChecking {
 protected:
  bool IsOver() override;
};

/// An actor is busy, or not there.
class AutoPlotStatePrepareConflict : public AutoPlotStateChecking {
 public:
  void DoBeforeLeaving(MarlowFramework::IFSMHost* host) override;

 protected:
  bool IsOver() override;
};

/// The screenplay goes on when the line leaves this state.
class AutoPlotStatePlaying : public AutoPlotStateRunning {
 public:
  void DoBeforeEntering(MarlowFramework::IFSMHost* host) override;
  void DoBeforeLeaving(MarlowFramework::IFSMHost* host) override;
  void Act(MarlowFramework::IFSMHost* host) override;

 private:
  void OnPlotEnd(bool isInterrupt);
};

class AutoPlotStatePaused : public AutoPlotState {
 public:
  void DoBeforeEntering(MarlowFramework::IFSMHost* host) override;
  void DoBeforeLeaving(MarlowFramework::IFSMHost* host) override;

 private:
  void OnResume(const AutoPlotResumeEvent& e);
};

class AutoPlotStateEnded : public AutoPlotState {};
