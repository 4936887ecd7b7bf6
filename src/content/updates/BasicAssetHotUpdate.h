#pragma once
#include "content/HotUpdatePatchData.h"

/// Brings into force the updates that earlier runs have left on the device.
class BasicAssetHotUpdate {
 public:
  /// The oldest first, so that the newest wins.
  void StartBasicAssetHotUpdate();
  void SetPatchData(const std::vector<HotUpdateVersionPatchData>& patchData);
};
