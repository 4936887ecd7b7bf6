#pragma once

/// What flies above the board stands on a layer of its own, which casts a shadow.
class PuzzleShadowHelper {
 public:
  static constexpr const char* SHADOW_LAYER_TAG = "PuzzleShadow";
  static constexpr const char* PUZZLE_LAYER = "UI";

  /// Both with everything below the object.
  static void SetPuzzleShadowLayer(Ref<SceneObject> object);
  static void ResetPuzzleLayer(Ref<SceneObject> object);
};
