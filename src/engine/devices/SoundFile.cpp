#include "engine/devices/SoundFile.h"

#include <sndfile.h>

namespace engine {

struct SoundFile::Library {
  std::span<const uint8_t> bytes;
  sf_count_t at = 0;
  SNDFILE* sound = nullptr;

  ~Library() { sf_close(sound); }
  sf_count_t Size() const { return static_cast<sf_count_t>(bytes.size()); }
  sf_count_t Seek(sf_count_t by, int from) {
    const sf_count_t start = from == SEEK_SET ? 0 : from == SEEK_CUR ? at : Size();
    return at = std::clamp<sf_count_t>(start + by, 0, Size());
  }
  sf_count_t Read(void* to, sf_count_t count) {
    count = std::clamp<sf_count_t>(count, 0, Size() - at);
    if (count > 0) memcpy(to, bytes.data() + at, count);
    at += count;
    return count;
  }
  static Library& Of(void* itself) { return *static_cast<Library*>(itself); }
};

SoundFile::SoundFile(std::span<const uint8_t> bytes) : _library(new Library{bytes}) {
  SF_VIRTUAL_IO access{[](void* file) { return Library::Of(file).Size(); },
                       [](sf_count_t by, int from, void* file) { return Library::Of(file).Seek(by, from); },
                       [](void* to, sf_count_t count, void* file) { return Library::Of(file).Read(to, count); },
                       nullptr, [](void* file) { return Library::Of(file).at; }};
  SF_INFO facts{};
  _library->sound = sf_open_virtual(&access, SFM_READ, &facts, _library.get());
  if (!_library->sound) throw std::runtime_error(sf_strerror(nullptr));
  if (facts.channels < 1 || facts.channels > 2) throw std::runtime_error("it has more than two channels");
  if (facts.samplerate < 1) throw std::runtime_error("it has no rate");
  _channels = facts.channels;
  _rate = facts.samplerate;
  _length = facts.frames;
}

SoundFile::~SoundFile() = default;

int SoundFile::ReadFrames(std::span<int16_t> samples) {
  const sf_count_t frames = static_cast<sf_count_t>(samples.size()) / _channels;
  const sf_count_t count = sf_readf_short(_library->sound, samples.data(), frames);
  if (count < 0) throw std::runtime_error("it is broken");
  return static_cast<int>(count);
}

void SoundFile::SeekToFrame(int64_t frame) {
  if (sf_seek(_library->sound, frame, SEEK_SET) < 0) throw std::runtime_error("it is broken");
}

}  // namespace engine
