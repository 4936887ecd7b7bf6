#pragma once

namespace engine {
class Image;
class Sprite;
}  // namespace engine

/// Chooses an image's sprite from a set. What is not in it changes nothing.
class SpriteSetter : public Component {
 public:
  std::string GetCurrentSpriteName() const;
  void SetSprite(const std::string& spriteName);
  void SetSpriteByIndex(int index);

  std::vector<Asset<Sprite>> possibleSprites;
  Ref<Image> image;
};
