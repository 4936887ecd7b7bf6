#pragma once
#include "content/updates/HotUpdateFSM.h"

namespace MarlowFramework {

/// A state of the update. Entering it is reported, and moves the loading screen's bar.
class HotUpdateFSMBase : public FSMState, public Tracked {
 public:
  HotUpdateFSMBase(HotUpdateFSM& machine, EUpdateStep step, int progress);
  int GetUniqueId() const override;
  void DoBeforeEntering(IFSMHost* host) override;
  void TransitionTo(EUpdateStep step);

 protected:
  void Fail(const std::string& reason);
  /// Fails when it is not.
  bool IsOnline();
  /// That of the last patch that was unpacked: from here on it is in force at every start.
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
  void Reason(IFSMHost* host) override;
};

/// Hands over the patches of the chain that have come.
class HotUpdateFSM_Finish : public HotUpdateFSMBase {
 public:
  explicit HotUpdateFSM_Finish(HotUpdateFSM& machine);
  void DoBeforeEntering(IFSMHost* host) override;
};

class HotUpdateFSM_Fail : public HotUpdateFSMBase {
 public:
  explicit HotUpdateFSM_Fail(HotUpdateFSM& machine);
  void Reason(IFSMHost* host) override;
};

}  // namespace MarlowFramework
