#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/core/Values.h"

namespace engine {

/// The archive is broken, or a file cannot be read or written.
class ZipError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};
/// The archive is sound, but uses a way of packing or ciphering that is unknown here.
class ZipNotSupported : public ZipError {
 public:
  using ZipError::ZipError;
};

struct ZipEntry {
  std::string Name;  // with "/" between its parts and, for a folder, at its end
  int64_t Size = 0;
  int64_t Time = 0;  // Unix seconds
  uint32_t Crc = 0;
  bool Folder = false;
};

class ZipReader {
 public:
  explicit ZipReader(const std::string& file);
  explicit ZipReader(Bytes archive);
  ~ZipReader();

  const std::vector<ZipEntry>& Entries() const;  // in stored order
  Bytes Read(int entry);
  /// The same in pieces: Open, then ReadChunk until it gives 0.
  void Open(int entry);
  int ReadChunk(std::span<uint8_t> room);

  /// Writes all entries below a folder, which is made when missing. Throws at an entry that would lie outside it; what
  /// came before stays. Links are not made.
  void Unpack(const std::string& folder);

 private:
  struct Archive;
  std::unique_ptr<Archive> _archive;
};

/// Writes entry after entry as the data comes; an entry can stay open for minutes. Without Finish there is no archive.
class ZipWriter {
 public:
  explicit ZipWriter(const std::string& file, int level = 6);  // 0 to 9
  explicit ZipWriter(Shared<Bytes> buffer, int level = 6);     // the archive lies there after Finish
  ~ZipWriter();

  // Times are Unix seconds; -1 is now.
  void AddFolder(const std::string& name, int64_t time = -1);
  void Add(const std::string& name, std::span<const uint8_t> content, int64_t time = -1);
  void Begin(const std::string& name, int64_t time = -1);
  void Write(std::span<const uint8_t> part);
  void End();
  void Finish();

 private:
  struct Archive;
  std::unique_ptr<Archive> _archive;
};

}  // namespace engine
