#include "ui/sprites/SpriteSetter.h"

#include "engine/ui/Image.h"

std::string SpriteSetter::GetCurrentSpriteName() const { return image->SpriteOf() ? image->SpriteOf()->Name() : ""; }

void SpriteSetter::SetSprite(const std::string& spriteName) {
  for (const Asset<Sprite>& sprite : possibleSprites)
    if (sprite && sprite->Name() == spriteName) return image->SetSprite(sprite);
}

void SpriteSetter::SetSpriteByIndex(int index) {
  if (index >= 0 && index < std::ssize(possibleSprites)) image->SetSprite(possibleSprites[index]);
}
