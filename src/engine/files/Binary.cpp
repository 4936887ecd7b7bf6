#include "engine/files/Binary.h"

#include <bit>

namespace engine {

static_assert(std::endian::native == std::endian::little, "numbers are stored as they lie in memory");

BinaryReader::BinaryReader(std::span<const uint8_t> bytes) : _bytes(bytes) {}

std::span<const uint8_t> BinaryReader::ReadView(size_t count) {
  if (count > BytesLeft()) throw BinaryError("the data ends too early");
  _position += count;
  return _bytes.subspan(_position - count, count);
}

Bytes BinaryReader::ReadBytes(size_t count) {
  auto taken = ReadView(count);
  return {taken.begin(), taken.end()};
}

std::string BinaryReader::ReadText() {
  uint32_t length = 0;
  for (int shift = 0;; shift += 7) {
    uint8_t group = Read<uint8_t>();
    if (shift == 28 && group > 7) throw BinaryError("a text has an impossible length");
    length |= uint32_t(group & 0x7f) << shift;
    if (group < 0x80) break;
  }
  auto text = ReadView(length);
  return {text.begin(), text.end()};
}

size_t BinaryReader::Position() const { return _position; }
size_t BinaryReader::BytesLeft() const { return _bytes.size() - _position; }

void BinaryReader::Seek(size_t position) {
  if (position > _bytes.size()) throw BinaryError("a place behind the end of the data");
  _position = position;
}

void BinaryWriter::WriteText(std::string_view text) {
  uint32_t length = static_cast<uint32_t>(text.size());
  for (; length >= 0x80; length >>= 7) Write(static_cast<uint8_t>(length | 0x80));
  Write(static_cast<uint8_t>(length));
  WriteBytes({reinterpret_cast<const uint8_t*>(text.data()), text.size()});
}

void BinaryWriter::WriteBytes(std::span<const uint8_t> bytes) {
  _bytes.insert(_bytes.end(), bytes.begin(), bytes.end());
}

const Bytes& BinaryWriter::Data() const { return _bytes; }
Bytes BinaryWriter::Take() { return std::exchange(_bytes, {}); }

}  // namespace engine
