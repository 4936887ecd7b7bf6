#pragma once
#include "content/HotUpdatePatchData.h"

class HotUpdateTool {
 public:
  /// Returns the resources that the patch in this folder provides, in the order of its "manifest".
  static std::vector<HotUpdateVersionPatchData> BuildPatchList(const std::string& patchFolder);
};
