#include "puzzle/play/records/DumpTCPUtils.h"

Bytes DumpTCPUtils::AddLengthHeader(const Bytes& payload) {
  Bytes frame(HEAD_DATA_LENGTH + payload.size());
  for (int at = 0; at < HEAD_DATA_LENGTH; ++at) frame[at] = static_cast<uint8_t>(uint64_t{payload.size()} >> 8 * at);
  std::ranges::copy(payload, frame.begin() + HEAD_DATA_LENGTH);
  return frame;
}

std::optional<int> DumpTCPUtils::ReadPayloadLength(const Bytes& head) {
  uint64_t length = 0;
  for (int at = 0; at < HEAD_DATA_LENGTH; ++at) length |= uint64_t{head.at(at)} << 8 * at;
  if (length <= LongestPayload) return static_cast<int>(length);
  Log::Warning("[PuzzleDumper] A frame of {} bytes is too long", length);
  return std::nullopt;
}
