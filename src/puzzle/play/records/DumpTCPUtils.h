// Every stream of messages and every record is a row of frames: a length of 8 bytes, lowest first, and that many bytes.
#pragma once

class DumpTCPUtils {
 public:
  static constexpr int HEAD_DATA_LENGTH = 8;
  static constexpr int LongestPayload = 16384;

  static uint64_t ReverseBytes(uint64_t value) { return __builtin_bswap64(value); }
  static Bytes Framed(const Bytes& payload);
  /// None, with a log line, for a length that no receiver has room for.
  static std::optional<int> PayloadLength(const Bytes& head);
};

class PackageSender {
 public:
  template <class Stream>
  static void SendOneTCPPackage(Stream& stream, const Bytes& payload) {
    stream.Write(DumpTCPUtils::Framed(payload));
  }
};

class PackageReceiver {
 public:
  /// The payload, until the next call. None when the stream ends before it is whole, and for one that is too long.
  template <class Stream>
  const Bytes* ReceiveOnePackage(Stream& stream) {
    if (!stream.Read(_headDataBuffer)) return nullptr;
    std::optional<int> length = DumpTCPUtils::PayloadLength(_headDataBuffer);
    if (!length) return nullptr;
    _buffer.resize(*length);
    return stream.Read(_buffer) ? &_buffer : nullptr;
  }

 private:
  Bytes _buffer;
  Bytes _headDataBuffer = Bytes(DumpTCPUtils::HEAD_DATA_LENGTH);
};
