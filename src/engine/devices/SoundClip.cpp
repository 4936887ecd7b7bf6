#include "engine/devices/SoundClip.h"

#include <sndfile.h>

#include "engine/core/Log.h"
#include "engine/core/Pages.h"
#include "engine/core/time/Workers.h"

namespace engine {
namespace {

/// What the library reads from.
struct Source {
  std::span<const uint8_t> bytes;
  sf_count_t at = 0;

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
};
Source& At(void* source) { return *static_cast<Source*>(source); }

using Decoded = std::tuple<std::vector<int16_t>, int, int>;  // samples, channels, rate

/// `spent` is the file again if nobody needs it afterwards: then music is not in memory twice while it is read.
Decoded Decode(std::span<const uint8_t> file, uint8_t* spent) {
  SF_VIRTUAL_IO access{[](void* source) { return At(source).Size(); },
                       [](sf_count_t by, int from, void* source) { return At(source).Seek(by, from); },
                       [](void* to, sf_count_t count, void* source) { return At(source).Read(to, count); }, nullptr,
                       [](void* source) { return At(source).at; }};
  Source source{file};
  SF_INFO facts{};
  std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> sound(sf_open_virtual(&access, SFM_READ, &facts, &source), sf_close);
  if (!sound) throw std::runtime_error(sf_strerror(nullptr));
  if (facts.channels < 1 || facts.channels > 2) throw std::runtime_error("it has more than two channels");
  if (facts.samplerate < 1) throw std::runtime_error("it has no rate");

  const bool isReadInOrder = facts.format == (SF_FORMAT_WAV | SF_FORMAT_PCM_16);
  std::vector<int16_t> samples;
  samples.reserve(file.size() / sizeof(int16_t));  // the length in its head is not to be trusted
  int16_t part[1 << 14];
  while (sf_count_t count = sf_read_short(sound.get(), part, std::size(part))) {
    if (count < 0) throw std::runtime_error("it is broken");
    samples.insert(samples.end(), part, part + count);
    if (spent && isReadInOrder) DiscardPages(spent, source.at);
  }
  samples.resize(samples.size() - samples.size() % facts.channels);
  return {std::move(samples), facts.channels, facts.samplerate};
}

/// Giving a piece of music back to the system would take a frame more than a millisecond.
void Drop(SoundClip* clip) {
  constexpr int Long = 1 << 18;  // samples for each ear
  std::unique_ptr<SoundClip> last(clip);
  if (Application::OnMainThread() && !Application::Quitting() && clip->Length() > Long)
    Workers::Run([last = std::move(last)] {});
}

}  // namespace

SoundClip::SoundClip(std::vector<int16_t> samples, int channels, int rate)
    : _samples(std::move(samples)), _channels(channels), _rate(rate), _ready(true) {}

SoundClip::~SoundClip() { GiveBack(_samples); }

std::shared_ptr<SoundClip> SoundClip::Load(std::string name, std::function<Bytes()> fetch) {
  std::shared_ptr<SoundClip> clip(new SoundClip, Drop);
  Workers::Run([clip, name = std::move(name), fetch = std::move(fetch)] {
    try {
      Bytes file = fetch();
      std::tie(clip->_samples, clip->_channels, clip->_rate) = Decode(file, file.data());
    } catch (const std::exception& error) {
      Log::Error("the sound {} cannot be read: {}", name, error.what());
    }
    clip->_ready.store(true, std::memory_order_release);
  });
  return clip;
}

void SoundClip::Read(std::span<const uint8_t> file) { std::tie(_samples, _channels, _rate) = Decode(file, nullptr); }

}  // namespace engine
