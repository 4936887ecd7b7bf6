#pragma once
#include "content/HotUpdatePatchData.h"

class HotUpdateTool {
 public:
  /// What the update in this folder replaces, in the order of its "manifest".
  static std::vector<HotUpdateVersionPatchData> BuildPatchList(const std::string& patchFolder);
};
