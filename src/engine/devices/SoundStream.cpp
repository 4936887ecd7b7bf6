#include "engine/devices/SoundStream.h"

#include "engine/core/Log.h"
#include "engine/core/time/Workers.h"
#include "engine/devices/SoundFile.h"

namespace engine {
namespace {

constexpr int64_t Held = 1 << 16;  // frames: three seconds of our music. A power of two, so that a frame is found fast

}  // namespace

SoundStream::SoundStream() = default;
SoundStream::~SoundStream() = default;

std::shared_ptr<SoundStream> SoundStream::Open(std::string name, std::function<Bytes()> fetch, double begin) {
  auto stream = std::make_shared<SoundStream>();
  stream->_name = std::move(name), stream->_begin = begin;
  Workers::Run([stream, fetch = std::move(fetch)] {
    stream->Try([&] { stream->Start(fetch()); });
    stream->_ready.store(true, std::memory_order_release);
  });
  return stream;
}

void SoundStream::Follow(const std::shared_ptr<SoundStream>& stream, double heard) {
  if (!stream->Ready() || stream->_filling.load(std::memory_order_acquire)) return;
  const int64_t frame = static_cast<int64_t>(heard * stream->_rate);
  if (!stream->_file || stream->End() - frame > Held / 2) return;
  stream->_filling = true;
  Workers::Run([stream, frame] { stream->Try([&] { stream->Fill(frame); }); });
}

/// The rest of a broken one is silence.
void SoundStream::Try(const std::function<void()>& work) {
  try {
    work();
  } catch (const std::exception& error) {
    Log::Error("the sound {} cannot be read: {}", _name, error.what());
    _file = nullptr;
  }
  _filling.store(false, std::memory_order_release);
}

void SoundStream::Start(Bytes bytes) {
  _bytes = std::move(bytes);
  _file = std::make_unique<SoundFile>(_bytes);
  _channels = _file->Channels(), _rate = _file->Rate(), _pass = _file->Length();
  if (_pass < 1) throw std::runtime_error("it is empty");
  _samples.resize(Held * _channels);
  _mask = Held - 1, _length = std::numeric_limits<int64_t>::max();
  Fill(static_cast<int64_t>(_begin * _rate));
}

void SoundStream::Fill(int64_t heard) {
  int64_t end = End();
  if (end <= heard) _file->GoTo((end = heard) % _pass);  // the beginning, or nobody has asked for a long time
  while (end < heard + Held) {
    const int64_t place = end % _pass, slot = end & _mask;
    if (place == 0) _file->GoTo(0);
    const int64_t room = std::min({heard + Held - end, Held - slot, _pass - place});
    const int count = _file->Read({&_samples[slot * _channels], static_cast<size_t>(room * _channels)});
    if (count == 0) throw std::runtime_error("it ends too early");
    end += count;
    _end.store(end, std::memory_order_release);
  }
}

}  // namespace engine
