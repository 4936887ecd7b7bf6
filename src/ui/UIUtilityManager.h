#pragma once
#include "puzzle/elements/GameTargetType.h"

namespace engine {
class Material;
class Sprite;
class TextInput;
}  // namespace engine

class UIUtilityManager {
 public:
  /// Empty for a target without a picture.
  static std::string GetTargetPicPath(GameTargetType type);
  /// None, and logged once, for a target without a picture.
  static Asset<Sprite> GetTargetSprite(GameTargetType type);
  /// Of the first image in the template.
  static Asset<Sprite> GetTemplateSprite(const std::string& path);
  /// None but for the few pictures that need one of their own.
  static Asset<Material> GetTargetMaterial(Asset<Sprite> sprite);
  static void ShowKeyboard(Ref<TextInput> input);
  static void CopyString(const std::string& text);
};
