#pragma once
#include "content/HotUpdatePatchData.h"

class HotUpdateVersionFileData;

namespace MarlowFramework {

/// Callbacks of a content update: decides which patches are needed, and receives those that were installed.
class IHotUpdateController {
 public:
  virtual ~IHotUpdateController() = default;
  /// Returns true if the player has reached the level that the patch requires.
  virtual bool NeedPatch(const HotUpdateVersionFileData& patch) = 0;
  /// Called at the end of every update, even if it has failed.
  virtual void OnPatchDone() = 0;
  /// Receives the resources of the patches that were installed. Called before OnPatchDone().
  virtual void AddPatchData(const std::vector<HotUpdateVersionPatchData>& patchData) = 0;
  /// Called if there are patches to download.
  virtual void OnGetVersionInfoDone() = 0;
};

class IHotUpdateObserver {
 public:
  virtual ~IHotUpdateObserver() = default;
  virtual void OnDownLoadPatchProgress(int progress) = 0;
};

}  // namespace MarlowFramework
