#pragma once
#include "puzzle/elements/GameTargetType.h"

namespace engine {
class Material;
class Sprite;
class TextInput;
}  // namespace engine

class UIUtilityManager {
 public:
  /// Returns an empty path if there is no picture for this target of a level.
  static std::string GetTargetPicPath(GameTargetType type);
  /// Returns null if there is no picture for this target of a level, and logs this once.
  static Asset<Sprite> GetTargetSprite(GameTargetType type);
  /// Returns the sprite of the first image in a prefab.
  static Asset<Sprite> GetTemplateSprite(const std::string& path);
  /// Returns the special material that a few pictures need, and null for all other pictures.
  static Asset<Material> GetTargetMaterial(Asset<Sprite> sprite);
  static void ShowKeyboard(Ref<TextInput> input);
  static void CopyString(const std::string& text);
};
