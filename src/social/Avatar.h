#pragma once
#include "engine/draw/pictures/Texture.h"

/// Pictures of players, whose addresses come from outside.
namespace avatar {

/// None when it does not come, is too large, or is no picture.
void Fetch(const std::string& url, Callback<void(Asset<Texture>)> onPicture);

}  // namespace avatar
