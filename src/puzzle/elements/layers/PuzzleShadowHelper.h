#pragma once

/// Objects that fly above the board are on a render layer of their own, which casts shadows.
class PuzzleShadowHelper {
 public:
  static constexpr const char* SHADOW_LAYER_TAG = "PuzzleShadow";
  static constexpr const char* PUZZLE_LAYER = "UI";

  /// These two functions also change the layer of all children.
  static void SetPuzzleShadowLayer(Ref<SceneObject> object);
  static void ResetPuzzleLayer(Ref<SceneObject> object);
};
