#include "framework/utilities/TextureUtility.h"

#include "engine/files/Files.h"

void TextureUtility::SaveTexture(const std::string& path, Ref<Texture> tex) { Files::Write(path, tex->EncodePng()); }

Asset<Texture> TextureUtility::LoadTexture(const std::string& path) {
  std::optional<Bytes> bytes = Files::Read(path);
  if (!bytes) return {};
  Asset<Texture> texture = Texture::Create(32, 32);
  texture->Decode(*bytes);
  return texture;
}
