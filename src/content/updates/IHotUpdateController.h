#pragma once
#include "content/HotUpdatePatchData.h"

class HotUpdateVersionFileData;

namespace MarlowFramework {

/// Whom an update asks, and hands what it has fetched.
class IHotUpdateController {
 public:
  virtual ~IHotUpdateController() = default;
  virtual bool NeedPatch(const HotUpdateVersionFileData& patch) = 0;
  /// The end of every update, also of one that failed.
  virtual void OnPatchDone() = 0;
  virtual void AddPatchData(const std::vector<HotUpdateVersionPatchData>& patchData) = 0;
  /// There is something to fetch.
  virtual void OnGetVersionInfoDone() = 0;
};

class IHotUpdateObserver {
 public:
  virtual ~IHotUpdateObserver() = default;
  virtual void OnDownLoadPatchProgress(int progress) = 0;
};

}  // namespace MarlowFramework
