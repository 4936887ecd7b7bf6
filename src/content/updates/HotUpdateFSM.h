#pragma once
#include "content/updates/HotUpdateVersionFileData.h"
#include "framework/states/FSMSystem.h"
#include "framework/states/FSMTransition.h"

namespace MarlowFramework {

class HotUpdateFSMBase;

/// The steps of a content update. Analytics reports contain these names, so don't change them.
enum class EUpdateStep {
  UPDATE_STEP_INIT,
  UPDATE_STEP_DOWN_VERSION_FILE,
  UPDATE_STEP_DOWN_RESOURCE_FILES,
  UPDATE_STEP_COPY_RESOURCE_FILES,
  UPDATE_STEP_FINISHED,
  UPDATE_STEP_FAIL
};

/// Data that the states of one update share.
struct HotUpdateBlackBoard {
  std::vector<HotUpdateVersionFileData> TargetPatchInfoQueue;  // the patches to install, in this order
  GameVersion HotUpdateEndVersion;                             // version of the last unpacked patch
  float Progress = 0;                                          // of the current archive, from 0 to 1
  bool IsUpToDate = false;                                     // all patches in the server's list are installed
};

/// Downloads the list of patches, installs them one by one, and passes them to the controller. Reaches its last state
/// even after an error.
class HotUpdateFSM : public FSMSystem {
 public:
  HotUpdateFSM();
  ~HotUpdateFSM() override;
  /// Creates the states. Start() then begins the update.
  void Init();
  void Start();
  void Update();
  void AddTransition(EUpdateStep from, EUpdateStep to);
  const FSMTransition& GetTransition(int id) const;
  /// Switches the state immediately, even inside a state's DoBeforeEntering(). Does nothing if there is no such
  /// transition.
  void TransitionTo(EUpdateStep step);
  bool IsInState(EUpdateStep step) const;

  HotUpdateBlackBoard BlackBoard;

 private:
  void Keep(std::unique_ptr<HotUpdateFSMBase> state);

  // Both lists are indexed by EUpdateStep.
  std::vector<std::unique_ptr<HotUpdateFSMBase>> _states;
  std::vector<FSMTransition> mTranstions;
};

}  // namespace MarlowFramework
