#include "engine/files/text/Base64.h"

namespace engine {
namespace {

constexpr std::string_view Alphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
constexpr uint8_t InvalidDigit = 0xFF;
constexpr auto Values = [] {
  std::array<uint8_t, 256> values;
  values.fill(InvalidDigit);
  for (uint8_t at = 0; at < 64; ++at) values[static_cast<uint8_t>(Alphabet[at])] = at;
  return values;
}();

}  // namespace

std::string Base64::Encode(std::span<const uint8_t> bytes) {
  std::string text;
  Encode(bytes, text);
  return text;
}

void Base64::Encode(std::span<const uint8_t> bytes, std::string& text) {
  text.clear();
  text.reserve((bytes.size() + 2) / 3 * 4);
  for (; !bytes.empty(); bytes = bytes.subspan(std::min<size_t>(3, bytes.size()))) {
    uint32_t group = bytes[0] << 16 | (bytes.size() > 1 ? bytes[1] << 8 : 0) | (bytes.size() > 2 ? bytes[2] : 0);
    text += Alphabet[group >> 18];
    text += Alphabet[group >> 12 & 63];
    text += bytes.size() > 1 ? Alphabet[group >> 6 & 63] : '=';
    text += bytes.size() > 2 ? Alphabet[group & 63] : '=';
  }
}

std::string Base64::Encode(std::string_view text) {
  return Encode(std::span(reinterpret_cast<const uint8_t*>(text.data()), text.size()));
}

Bytes Base64::Decode(std::string_view text) {
  size_t padding = text.ends_with("==") ? 2 : text.ends_with('=') ? 1 : 0;
  std::string_view digits = text.substr(0, text.size() - padding);
  Bytes bytes;
  bytes.reserve(text.size() / 4 * 3);
  uint32_t held = 0, bits = 0;
  bool sound = text.size() % 4 == 0;
  for (char digit : digits) {
    uint8_t value = Values[static_cast<uint8_t>(digit)];
    sound = sound && value != InvalidDigit;
    held = held << 6 | (value & 63);
    bits += 6;
    if (bits < 8) continue;
    bits -= 8;
    bytes.push_back(static_cast<uint8_t>(held >> bits));
    held &= (1u << bits) - 1;
  }
  if (!sound || held != 0) throw std::invalid_argument("this text is not Base64");
  return bytes;
}

}  // namespace engine
