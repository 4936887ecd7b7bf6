#pragma once
#include "content/GameVersion.h"
#include "content/updates/IHotUpdateController.h"
#include "engine/core/Owned.h"
#include "framework/Singleton.h"

namespace MarlowFramework {

class HotUpdateFSM;

/// Hosts the content update, from the start of the loading until its controller destroys it.
class HotUpdateManager : public Singleton<HotUpdateManager> {
 public:
  HotUpdateManager();
  ~HotUpdateManager() override;
  void RegisterController(Ref<IHotUpdateController> controller);
  void RegisterObserver(Ref<IHotUpdateObserver> observer);
  void StartFSM();
  void OnDownLoadPatchProgress(int progress);
  bool AwaitsList() const;
  /// The list was read, and all that it offers is installed.
  bool IsUpToDate() const;
  /// From 0 to 1, of the archive that is under way.
  float Progress() const;

  GameVersion currentVersion;  // of the content in force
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
