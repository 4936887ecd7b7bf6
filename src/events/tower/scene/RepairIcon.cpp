#include "events/tower/scene/RepairIcon.h"

#include "content/GameAssetManager.h"
#include "engine/ui/Image.h"

void RepairIcon::LoadInto(Ref<Image> image, const std::string& icon) {
  _requestedIcon = icon;
  image->SetTint({1, 1, 1, 0});
  if (icon.empty()) return;
  GameAssetManager::Instance()->LoadAssetAsync<Sprite>("Texture/RepairIcon/" + icon,
                                                       [self = Ref(this), image, icon](Asset<Sprite> sprite) {
                                                         if (!self || self->_requestedIcon != icon || !image || !sprite)
                                                           return;
                                                         image->SetSprite(std::move(sprite));
                                                         image->SetTint({1, 1, 1, 1});
                                                       });
}
