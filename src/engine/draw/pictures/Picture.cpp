#include "engine/draw/pictures/Picture.h"

#include <SDL_image.h>

#include "engine/draw/pictures/PictureSize.h"

namespace engine {
namespace {

using Size = PictureSize;

int ReadBigEndian16(std::span<const uint8_t> data, size_t at) { return data[at] << 8 | data[at + 1]; }

Size PngSize(std::span<const uint8_t> data) {
  constexpr uint8_t Start[] = {0x89, 'P', 'N', 'G', '\r', '\n', 0x1a, '\n'};
  if (data.size() < 24 || !std::equal(std::begin(Start), std::end(Start), data.begin())) return {};
  auto side = [&](size_t at) {
    return data[at] || data[at + 1] ? Picture::LongestSide + 1 : ReadBigEndian16(data, at + 2);
  };
  return {side(16), side(20)};
}

/// Reads the size from the first frame header. Any number of other segments can come before it.
Size JpegSize(std::span<const uint8_t> data) {
  if (data.size() < 4 || data[0] != 0xff || data[1] != 0xd8) return {};
  for (size_t at = 2; at + 9 < data.size();) {
    if (data[at] != 0xff) return {};
    uint8_t mark = data[at + 1];
    if (mark == 0xff) {  // a padding byte before a marker
      ++at;
      continue;
    }
    // These markers have no length and can't come before the picture.
    if (mark < 0xc0 || (mark >= 0xd0 && mark <= 0xd9)) return {};
    bool tables = mark == 0xc4 || mark == 0xc8 || mark == 0xcc;
    if (mark >= 0xc0 && mark <= 0xcf && !tables) return {ReadBigEndian16(data, at + 7), ReadBigEndian16(data, at + 5)};
    at += 2 + ReadBigEndian16(data, at + 2);
  }
  return {};
}

/// Returns true for a progressive JPEG with more than 50 scans. Decoding each scan takes as long as decoding a whole
/// picture, so such a file could block the game. Normal files have about 10 scans.
bool HasTooManyScans(std::span<const uint8_t> jpeg) {
  constexpr uint8_t Step[] = {0xff, 0xda};
  constexpr int Most = 50;
  int steps = 0;
  for (auto at = jpeg.begin(); steps <= Most; ++steps, at += std::size(Step))
    if (at = std::search(at, jpeg.end(), std::begin(Step), std::end(Step)); at == jpeg.end()) return false;
  return true;
}

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

void CopyRowsFlipped(const Picture& from, SDL_Surface& to) {
  size_t row = static_cast<size_t>(from.width) * 4;
  for (int y = 0; y < from.height; ++y)
    memcpy(static_cast<uint8_t*>(to.pixels) + static_cast<size_t>(to.pitch) * (from.height - 1 - y),
           &from.pixels[y * row], row);
}

/// Returns an SDL stream that appends everything to `bytes`. SDL can only write images to streams.
SDL_RWops* StreamInto(Bytes& bytes) {
  SDL_RWops* stream = SDL_AllocRW();
  stream->type = SDL_RWOPS_UNKNOWN;
  stream->hidden.unknown.data1 = &bytes;
  stream->hidden.unknown.data2 = nullptr;
  stream->size = [](SDL_RWops* s) { return static_cast<Sint64>(static_cast<Bytes*>(s->hidden.unknown.data1)->size()); };
  stream->seek = [](SDL_RWops* s, Sint64 by, int) { return by == 0 ? s->size(s) : Sint64(-1); };
  stream->read = [](SDL_RWops*, void*, size_t, size_t) { return size_t(0); };
  stream->write = [](SDL_RWops* s, const void* data, size_t size, size_t count) {
    auto* from = static_cast<const uint8_t*>(data);
    auto* to = static_cast<Bytes*>(s->hidden.unknown.data1);
    to->insert(to->end(), from, from + size * count);
    return count;
  };
  stream->close = [](SDL_RWops* s) {
    SDL_FreeRW(s);
    return 0;
  };
  return stream;
}

Surface ToSurface(const Picture& picture, int bits, uint32_t format) {
  Surface surface(SDL_CreateRGBSurfaceWithFormat(0, picture.width, picture.height, 32, SDL_PIXELFORMAT_RGBA32),
                  SDL_FreeSurface);
  if (surface) CopyRowsFlipped(picture, *surface);
  if (surface && bits == 24) surface.reset(SDL_ConvertSurfaceFormat(surface.get(), format, 0));
  return surface;
}

}  // namespace

PictureSize PictureSize::Of(std::span<const uint8_t> data) {
  const Size png = PngSize(data);
  return png.width > 0 ? png : JpegSize(data);
}

std::optional<Picture> DecodePicture(std::span<const uint8_t> data) {
  if (data.size() > Size::MaxFileBytes) return {};
  const Size size = Size::Of(data);
  if (std::min(size.width, size.height) < 1 || size.LongestSide() > Picture::LongestSide) return {};
  const bool isPng = PngSize(data).width > 0;
  if (!isPng && HasTooManyScans(data)) return {};
  // Call the function for exactly this format. SDL's automatic detection would also accept formats other than PNG and
  // JPEG.
  const auto load = isPng ? IMG_LoadPNG_RW : IMG_LoadJPG_RW;

  const std::unique_ptr<SDL_RWops, decltype(&SDL_RWclose)> stream(
      SDL_RWFromConstMem(data.data(), static_cast<int>(data.size())), SDL_RWclose);
  Surface plain(load(stream.get()), SDL_FreeSurface);
  if (plain && plain->format->format != SDL_PIXELFORMAT_RGBA32)
    plain.reset(SDL_ConvertSurfaceFormat(plain.get(), SDL_PIXELFORMAT_RGBA32, 0));
  if (!plain) return {};
  Picture picture{plain->w, plain->h, Bytes(static_cast<size_t>(plain->w) * plain->h * 4)};
  size_t row = static_cast<size_t>(picture.width) * 4;
  for (int y = 0; y < picture.height; ++y)
    memcpy(&picture.pixels[y * row],
           static_cast<uint8_t*>(plain->pixels) + static_cast<size_t>(plain->pitch) * (picture.height - 1 - y), row);
  return picture;
}

Bytes EncodePng(const Picture& picture) {
  Bytes bytes;
  if (Surface surface = ToSurface(picture, 32, 0)) IMG_SavePNG_RW(surface.get(), StreamInto(bytes), 1);
  return bytes;
}

Bytes EncodeJpeg(const Picture& picture, int quality) {
  Bytes bytes;
  if (Surface surface = ToSurface(picture, 24, SDL_PIXELFORMAT_RGB24))
    IMG_SaveJPG_RW(surface.get(), StreamInto(bytes), 1, quality);
  return bytes;
}

}  // namespace engine
