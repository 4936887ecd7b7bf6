#pragma once

namespace engine {
class Image;
class Sprite;
}  // namespace engine

/// Sets an image's sprite to one of `possibleSprites`. Does nothing if the sprite isn't in this list.
class SpriteSetter : public Component {
 public:
  std::string GetCurrentSpriteName() const;
  void SetSprite(const std::string& spriteName);
  void SetSpriteByIndex(int index);

  std::vector<Asset<Sprite>> possibleSprites;
  Ref<Image> image;
};
