#pragma once
#include "content/updates/BasicAssetHotUpdate.h"

/// The loading's handle on content updates. Making it brings the installed ones into force.
class HotUpdateController : public Tracked {
 public:
  HotUpdateController();
  /// Once a process; the loading waits while IsPatching.
  void Start();
  /// Of one resource the later entry counts.
  void AddPatchData(const std::vector<HotUpdateVersionPatchData>& patchData);
  /// What has come takes effect, and the scripts that waited for it run.
  void OnPatchDone();
  void OnDownLoadPatchProgress(int progress);

  bool IsPatching = false;

 private:
  void BroadCastLoadingProgress(int progress);

  Table<std::string, HotUpdateVersionPatchData> _patchData;  // by resource
  BasicAssetHotUpdate _basicAssetHotUpdate;
};
