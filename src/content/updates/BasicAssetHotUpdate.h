#pragma once
#include "content/HotUpdatePatchData.h"

/// Applies the patches that earlier sessions have installed.
class BasicAssetHotUpdate {
 public:
  /// Applies the oldest patch first, so that newer ones replace its resources.
  void StartBasicAssetHotUpdate();
  void SetPatchData(const std::vector<HotUpdateVersionPatchData>& patchData);
};
