#pragma once
#include "framework/RuntimeSingleton.h"

/// The bars around the board: targets, moves and powers.
class LevelInspectorManager : public RuntimeSingleton<LevelInspectorManager> {
 public:
  // TODO: shows or hides the mask that swallows taps.
  void UpdateClickMask(bool) {}

  std::vector<Ref<Transform>> LevelTargetsPos;
};
