/*
 * Moves an object between two render layers, whose numbers are looked up by name on each call.
 */
#include "puzzle/elements/layers/PuzzleShadowHelper.h"

#include "engine/draw/Layers.h"

void PuzzleShadowHelper::SetPuzzleShadowLayer(Ref<SceneObject> object) {
  object->SetLayer(Layers::Number(SHADOW_LAYER_TAG), true);
}

void PuzzleShadowHelper::ResetPuzzleLayer(Ref<SceneObject> object) {
  object->SetLayer(Layers::Number(PUZZLE_LAYER), true);
}
