#include "engine/devices/SoundStream.h"

#include "engine/core/Log.h"
#include "engine/core/time/Workers.h"
#include "engine/devices/SoundFile.h"

namespace engine {
namespace {

// The values below are numbers of audio frames.
constexpr int64_t Held = 1 << 16;   // size of the ring buffer, about 3 seconds of music; must be a power of two
constexpr int64_t Part = 1 << 11;   // size of one decoding step; lasts about five frames of the game
constexpr int64_t Block = 1 << 13;  // maximum length of a block in a compressed file

}  // namespace

SoundStream::SoundStream() = default;
SoundStream::~SoundStream() = default;

std::shared_ptr<SoundStream> SoundStream::Open(std::string name, std::function<Bytes()> fetch, double begin) {
  auto stream = std::make_shared<SoundStream>();
  stream->_name = std::move(name);
  stream->_begin = begin;
  Workers::Run([stream, fetch = std::move(fetch)] {
    stream->Try([&] { stream->DecodeBeginning(fetch()); });
    stream->_ready.store(true, std::memory_order_release);
  });
  return stream;
}

void SoundStream::DecodeAhead(double playPosition) {
  if (!Ready() || !_file) return;
  const auto at = static_cast<int64_t>(playPosition * _rate);
  Try([&] {
    while (DecodePartIfSpace(at) && DecodedFrames() < at + Held / 2)
      continue;  // decodes several parts if the last frame of the game was slow
  });
}

/// If the file is broken, logs an error. The rest of the sound is silent.
void SoundStream::Try(const std::function<void()>& work) {
  try {
    work();
  } catch (const std::exception& error) {
    Log::Error("the sound {} cannot be read: {}", _name, error.what());
    _file = nullptr;
  }
}

void SoundStream::DecodeBeginning(Bytes bytes) {
  _bytes = std::move(bytes);
  _file = std::make_unique<SoundFile>(_bytes);
  _channels = _file->Channels();
  _rate = _file->Rate();
  _fileLength = _file->LengthInFrames();
  if (_fileLength < 1) throw std::runtime_error("it is empty");
  _samples.resize(Held * _channels);
  _mask = Held - 1;
  _length = std::numeric_limits<int64_t>::max();
  while (DecodePartIfSpace(static_cast<int64_t>(_begin * _rate))) continue;
}

/// Decodes one part. Returns false if the buffer has no space for it.
bool SoundStream::DecodePartIfSpace(int64_t playPosition) {
  int64_t end = DecodedFrames();
  // At the first call, or if DecodeAhead() was called too late, continue at the position that is heard now.
  if (end <= playPosition) _file->SeekToFrame((end = playPosition) % _fileLength);
  const int64_t until = end + Part;
  if (until > playPosition + Held) return false;
  while (end < until) {
    const int64_t place = end % _fileLength, slot = end & _mask;
    if (place == 0) _file->SeekToFrame(0);
    const int64_t room = std::min({until - end, Held - slot, _fileLength - place});
    const std::span<int16_t> part{&_samples[slot * _channels], static_cast<size_t>(room * _channels)};
    int64_t count = _file->ReadFrames(part);
    if (count == 0) {
      if (_fileLength - place > Block) throw std::runtime_error("it ends too early");
      // After a jump in a compressed file, the position may be slightly wrong, so that the file ends too early. Fill
      // the rest with silence.
      std::ranges::fill(part, 0);
      count = room;
    }
    end += count;
    _end.store(end, std::memory_order_release);
  }
  return true;
}

}  // namespace engine
