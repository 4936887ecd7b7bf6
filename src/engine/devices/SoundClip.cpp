#include "engine/devices/SoundClip.h"

#include "engine/core/Log.h"
#include "engine/core/time/Workers.h"
#include "engine/devices/SoundFile.h"

namespace engine {

SoundClip::SoundClip(std::vector<int16_t> samples, int channels, int rate)
    : _samples(std::move(samples)), _channels(channels), _rate(rate), _ready(true) {
  _length = _end = static_cast<int64_t>(_samples.size()) / channels;
}

std::shared_ptr<SoundClip> SoundClip::StartLoading(std::string name, std::function<Bytes()> fetch) {
  auto clip = std::make_shared<SoundClip>();
  Workers::Run([clip, name = std::move(name), fetch = std::move(fetch)] {
    try {
      clip->Decode(fetch());
    } catch (const std::exception& error) {
      Log::Error("the sound {} cannot be read: {}", name, error.what());
    }
    clip->_ready.store(true, std::memory_order_release);
  });
  return clip;
}

void SoundClip::Decode(std::span<const uint8_t> bytes) {
  SoundFile file(bytes);
  std::vector<int16_t> samples;
  samples.reserve(bytes.size() / sizeof(int16_t));  // an estimate; the length in the file's header may be wrong
  int16_t part[1 << 14];
  while (int count = file.ReadFrames(part)) samples.insert(samples.end(), part, part + count * file.Channels());
  _samples = std::move(samples);
  _channels = file.Channels();
  _rate = file.Rate();
  _length = _end = static_cast<int64_t>(_samples.size()) / _channels;
}

}  // namespace engine
