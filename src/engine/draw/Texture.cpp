#include "engine/draw/Texture.h"

#include "engine/draw/Graphics.h"

namespace engine {

Asset<Texture> Texture::Create(int width, int height) {
  width = std::max(width, 1), height = std::max(height, 1);
  return Asset<Texture>::Make(Picture{width, height, Bytes(static_cast<size_t>(width) * height * 4, 255)});
}

Texture::Texture(Picture picture) : _picture(std::move(picture)) {}

Texture::~Texture() {
  if (_context == Graphics::Context()) Graphics::DropTexture(_device);
}

bool Texture::Decode(std::span<const uint8_t> pngOrJpeg) {
  auto picture = DecodePicture(pngOrJpeg);
  if (!picture) return false;
  _picture = std::move(*picture);
  _stale = true;
  return true;
}

void Texture::SetPixel(int x, int y, const Colour& colour) {
  if (x < 0 || y < 0 || x >= Width() || y >= Height()) return;
  auto byte = [](float channel) { return static_cast<uint8_t>(std::clamp(channel, 0.0f, 1.0f) * 255 + 0.5f); };
  uint8_t* pixel = &_picture.pixels[(static_cast<size_t>(y) * Width() + x) * 4];
  pixel[0] = byte(colour.r), pixel[1] = byte(colour.g), pixel[2] = byte(colour.b), pixel[3] = byte(colour.a);
}

void Texture::Fill(const Colour& colour) {
  for (int y = 0; y < Height(); ++y)
    for (int x = 0; x < Width(); ++x) SetPixel(x, y, colour);
  Upload();
}

void Texture::Resize(int width, int height, const Colour& colour) {
  Picture old = std::exchange(_picture, Picture{width, height, Bytes(static_cast<size_t>(width) * height * 4)});
  Fill(colour);
  for (int y = 0; y < std::min(height, old.height); ++y)
    memcpy(&_picture.pixels[static_cast<size_t>(y) * width * 4], &old.pixels[static_cast<size_t>(y) * old.width * 4],
           static_cast<size_t>(std::min(width, old.width)) * 4);
}

Colour Texture::Pixel(int x, int y) const {
  x = std::clamp(x, 0, Width() - 1), y = std::clamp(y, 0, Height() - 1);
  const uint8_t* pixel = &_picture.pixels[(static_cast<size_t>(y) * Width() + x) * 4];
  return {pixel[0] / 255.0f, pixel[1] / 255.0f, pixel[2] / 255.0f, pixel[3] / 255.0f};
}

void Texture::SetRepeat(bool repeat) {
  _stale = _stale || repeat != _repeat;
  _repeat = repeat;
}

void Texture::Bind() const {
  if (std::exchange(_context, Graphics::Context()) != Graphics::Context()) {
    _device = Graphics::MakeTexture();
    _stale = true, _deviceWidth = 0;
  }
  Graphics::BindTexture(_device);
  if (!std::exchange(_stale, false)) return;
  bool sameSize = _deviceWidth == Width() && _deviceHeight == Height();
  Graphics::FillTexture(_picture, sameSize, _repeat);
  _deviceWidth = Width(), _deviceHeight = Height();
}

}  // namespace engine
