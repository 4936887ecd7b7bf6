#pragma once
#include "engine/motion/Tween.h"

namespace engine {

enum class Space : uint8_t { World, Local };

// To a value. The start is read when the tween starts.
Tween MoveTo(Ref<SceneObject> object, Vector3 to, float seconds, Space space = Space::World);
Tween ScaleTo(Ref<SceneObject> object, Vector3 to, float seconds);
Tween ScaleTo(Ref<SceneObject> object, float to, float seconds);
Tween ScaleFlatTo(Ref<SceneObject> object, Vector2 to, float seconds);  // z stays
/// Each axis goes the short way round.
Tween TurnTo(Ref<SceneObject> object, Vector3 degrees, float seconds, Space space = Space::World);
/// Of a rectangle.
Tween AnchorTo(Ref<SceneObject> object, Vector2 to, float seconds);
Tween SizeTo(Ref<SceneObject> object, Vector2 to, float seconds);
/// Of an image, a text, a sprite, a drawing's own material, or (alpha only) a canvas group.
Tween ColourTo(Ref<Component> shown, Colour to, float seconds);
Tween FadeTo(Ref<Component> shown, float alpha, float seconds);
Tween FillTo(Ref<Component> image, float amount, float seconds);
Tween Change(Ref<SceneObject> owner, Callback<float()> get, Callback<void(float)> set, float to, float seconds);

// By a difference. Several on one object add up, also when they overlap, and each adds its whole difference.
Tween MoveBy(Ref<SceneObject> object, Vector3 by, float seconds, Space space = Space::World);
Tween TurnBy(Ref<SceneObject> object, float degrees, float seconds);  // about z
Tween ScaleBy(Ref<SceneObject> object, Vector3 by, float seconds);
Tween ColourBy(Ref<Component> shown, Colour by, float seconds);

/// From where it stands through all points of the world, evenly fast before easing.
Tween FollowPath(Ref<SceneObject> object, std::vector<Vector3> points, float seconds);

}  // namespace engine
