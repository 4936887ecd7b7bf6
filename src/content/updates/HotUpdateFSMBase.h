#pragma once
#include "content/updates/HotUpdateFSM.h"

namespace MarlowFramework {

/// Base class of the states of an update. Entering a state sends an analytics report and moves the progress bar of the
/// loading screen.
class HotUpdateFSMBase : public FSMState, public Tracked {
 public:
  HotUpdateFSMBase(HotUpdateFSM& machine, EUpdateStep step, int progress);
  int GetUniqueId() const override;
  void DoBeforeEntering(IFSMHost* host) override;
  void TransitionTo(EUpdateStep step);

 protected:
  void Fail(const std::string& reason);
  /// Returns true if there is a network. Otherwise ends the update with an error, and returns false.
  bool CheckOnlineOrFail();
  /// Stores the version of the last unpacked patch, so that every start uses that patch from now on.
  void RecordVersion();

  HotUpdateFSM* mFSM;

 private:
  EUpdateStep _step;
  int _progress;
};

class HotUpdateFSM_Init : public HotUpdateFSMBase {
 public:
  explicit HotUpdateFSM_Init(HotUpdateFSM& machine);
  void Reason(IFSMHost* host) override;
};

class HotUpdateFSM_OverrideVersion : public HotUpdateFSMBase {
 public:
  explicit HotUpdateFSM_OverrideVersion(HotUpdateFSM& machine);
  /// Saves the version of the last unpacked patch, and ends the update.
  void Reason(IFSMHost* host) override;
};

/// Passes the installed patches to the controller.
class HotUpdateFSM_Finish : public HotUpdateFSMBase {
 public:
  explicit HotUpdateFSM_Finish(HotUpdateFSM& machine);
  void DoBeforeEntering(IFSMHost* host) override;
};

class HotUpdateFSM_Fail : public HotUpdateFSMBase {
 public:
  explicit HotUpdateFSM_Fail(HotUpdateFSM& machine);
  /// Goes on to HotUpdateFSM_Finish without a retry, so the game starts with the patches that are installed.
  void Reason(IFSMHost* host) override;
};

}  // namespace MarlowFramework
