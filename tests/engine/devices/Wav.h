#pragma once
#include "engine/devices/SoundMixer.h"

/// Returns a WAV file that holds each of these sample values for half a second.
inline Bytes WavOfHalfSeconds(std::initializer_list<int16_t> values) {
  constexpr uint32_t Rate = SoundMixer::Rate;
  const auto size = static_cast<uint32_t>(Rate * values.size());
  Bytes file;
  auto put = [&file](auto number) {
    for (size_t byte = 0; byte < sizeof(number); ++byte) file.push_back(static_cast<uint8_t>(number >> 8 * byte));
  };
  auto tag = [&file](std::string_view text) { file.insert(file.end(), text.begin(), text.end()); };
  tag("RIFF"), put(36 + size), tag("WAVEfmt "), put(uint32_t{16}), put(uint16_t{1}), put(uint16_t{1});
  put(Rate), put(Rate * 2), put(uint16_t{2}), put(uint16_t{16}), tag("data"), put(size);
  for (int16_t value : values)
    for (uint32_t at = 0; at < Rate / 2; ++at) put(value);
  return file;
}
inline Bytes Wav(int16_t value) { return WavOfHalfSeconds({value}); }
