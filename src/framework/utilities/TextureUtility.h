#pragma once
#include "engine/draw/pictures/Texture.h"

class TextureUtility {
 public:
  static void SaveTexture(const std::string& path, Ref<Texture> tex);
  /// Loads an image file. Returns null if the file doesn't exist, and a blank texture if the file isn't an image.
  static Asset<Texture> LoadTexture(const std::string& path);
};
