#pragma once
#include "engine/draw/pictures/Texture.h"

/// Downloads profile pictures from outside services.
namespace avatar {

/// Calls `onPicture` with the picture. Passes null if the download fails, or if the file is too large or not a picture.
void Fetch(const std::string& url, Callback<void(Asset<Texture>)> onPicture);

}  // namespace avatar
