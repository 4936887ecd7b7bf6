#pragma once
#include "content/updates/HotUpdateVersionFileData.h"
#include "framework/states/FSMSystem.h"
#include "framework/states/FSMTransition.h"

namespace MarlowFramework {

class HotUpdateFSMBase;

/// Reports carry these names.
enum class EUpdateStep {
  UPDATE_STEP_INIT,
  UPDATE_STEP_DOWN_VERSION_FILE,
  UPDATE_STEP_DOWN_RESOURCE_FILES,
  UPDATE_STEP_COPY_RESOURCE_FILES,
  UPDATE_STEP_FINISHED,
  UPDATE_STEP_FAIL
};

/// What the states of one update share.
struct HotUpdateBlackBoard {
  std::vector<HotUpdateVersionFileData> TargetPatchInfoQueue;  // the chain that was chosen
  GameVersion HotUpdateEndVersion;                             // what the last patch that was unpacked leads to
  float Progress = 0;                                          // of the archive that is under way
  bool IsUpToDate = false;                                     // all that the list offers is installed
};

/// Fetches the list, then the patches one by one, and hands them over. Whatever fails, it reaches its end.
class HotUpdateFSM : public FSMSystem {
 public:
  HotUpdateFSM();
  ~HotUpdateFSM() override;
  void Init();
  void Start();
  void Update();
  void AddTransition(EUpdateStep from, EUpdateStep to);
  const FSMTransition& GetTransition(int id) const;
  /// At once, also from inside a state's entry. Nothing happens where no transition leads.
  void TransitionTo(EUpdateStep step);
  bool IsInState(EUpdateStep step) const;

  HotUpdateBlackBoard BlackBoard;

 private:
  void Keep(std::unique_ptr<HotUpdateFSMBase> state);

  // Both by step.
  std::vector<std::unique_ptr<HotUpdateFSMBase>> _states;
  std::vector<FSMTransition> mTranstions;
};

}  // namespace MarlowFramework
