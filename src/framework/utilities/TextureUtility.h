#pragma once
#include "engine/draw/pictures/Texture.h"

class TextureUtility {
 public:
  static void SaveTexture(const std::string& path, Ref<Texture> tex);
  /// None without a file; a blank one when the file holds no picture.
  static Asset<Texture> LoadTexture(const std::string& path);
};
