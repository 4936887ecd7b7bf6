#pragma once
#include "content/GameVersion.h"
#include "content/updates/IHotUpdateController.h"
#include "engine/core/Owned.h"
#include "framework/Singleton.h"

namespace MarlowFramework {

class HotUpdateFSM;

/// Runs the content update. Exists from the beginning of the loading screen until HotUpdateController destroys it.
class HotUpdateManager : public Singleton<HotUpdateManager> {
 public:
  HotUpdateManager();
  ~HotUpdateManager() override;
  /// Sets the controller. There is only one, so this replaces an earlier one.
  void RegisterController(Ref<IHotUpdateController> controller);
  /// Sets the observer. There is only one, so this replaces an earlier one.
  void RegisterObserver(Ref<IHotUpdateObserver> observer);
  void StartFSM();
  void OnDownLoadPatchProgress(int progress);
  bool IsWaitingForList() const;
  /// Returns true if the server's list of patches was read, and all patches in it are installed.
  bool IsUpToDate() const;
  /// Returns the progress of the current archive, from 0 to 1.
  float Progress() const;

  GameVersion currentVersion;  // version of the installed content
  Ref<IHotUpdateController> Controller;
  Ref<IHotUpdateObserver> Observer;

 protected:
  void OnWake() override;
  void OnFrame() override;

 private:
  Owned<HotUpdateFSM> mFSM;
  bool _isFSMStart = false;
};

}  // namespace MarlowFramework
