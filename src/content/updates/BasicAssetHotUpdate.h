#pragma once
#include "content/HotUpdatePatchData.h"

/// Applies the patches that earlier sessions have installed.
class BasicAssetHotUpdate {
 public:
  void StartBasicAssetHotUpdate();
  /// Uses the resources of these patches. If a resource occurs several times, the last entry counts.
  void SetPatchData(const std::vector<HotUpdateVersionPatchData>& patchData);
};
