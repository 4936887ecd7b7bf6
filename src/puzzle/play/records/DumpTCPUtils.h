// Files with recorded levels, and the connection to an agent (a program that plays levels), consist of frames: 8 bytes
// with the length of the payload (little-endian), then the payload.
#pragma once

class DumpTCPUtils {
 public:
  static constexpr int HEAD_DATA_LENGTH = 8;
  static constexpr int LongestPayload = 16384;

  static uint64_t ReverseBytes(uint64_t value) { return __builtin_bswap64(value); }
  static Bytes AddLengthHeader(const Bytes& payload);
  /// Returns the length from the first bytes of a frame. If it is above LongestPayload, logs that and returns nullopt.
  static std::optional<int> ReadPayloadLength(const Bytes& head);
};

class PackageSender {
 public:
  template <class Stream>
  static void SendOneTCPPackage(Stream& stream, const Bytes& payload) {
    stream.Write(DumpTCPUtils::AddLengthHeader(payload));
  }
};

class PackageReceiver {
 public:
  /// Returns the next payload, which is valid until the next call. Returns null if the stream ends first or the payload
  /// is too long.
  template <class Stream>
  const Bytes* ReceiveOnePackage(Stream& stream) {
    if (!stream.Read(_headDataBuffer)) return nullptr;
    std::optional<int> length = DumpTCPUtils::ReadPayloadLength(_headDataBuffer);
    if (!length) return nullptr;
    _buffer.resize(*length);
    return stream.Read(_buffer) ? &_buffer : nullptr;
  }

 private:
  Bytes _buffer;
  Bytes _headDataBuffer = Bytes(DumpTCPUtils::HEAD_DATA_LENGTH);
};
