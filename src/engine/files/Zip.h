#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/core/Values.h"

namespace engine {

/// Thrown if the archive is broken, or if a file can't be read or written.
class ZipError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};
/// Thrown if the archive is valid, but uses an unsupported compression or encryption.
class ZipNotSupported : public ZipError {
 public:
  using ZipError::ZipError;
};

struct ZipEntry {
  std::string Name;  // path with "/"; a folder's path ends with "/"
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

  const std::vector<ZipEntry>& Entries() const;  // in the order of the archive
  Bytes Read(int entry);
  /// To read an entry in parts, call Open, then ReadChunk until it returns 0.
  void Open(int entry);
  int ReadChunk(std::span<uint8_t> room);

  /// Writes all entries into the folder, which is created if it's missing. Throws at an entry whose path leads out of
  /// the folder; the files that were written before stay. Symbolic links become plain files.
  void Unpack(const std::string& folder);

 private:
  struct Archive;
  std::unique_ptr<Archive> _archive;
};

/// Writes an archive entry by entry. The data of an entry may arrive in parts. Finish() completes the archive; without
/// it, no file is created.
class ZipWriter {
 public:
  explicit ZipWriter(const std::string& file, int level = 6);  // compression level, from 0 to 9
  explicit ZipWriter(Shared<Bytes> buffer, int level = 6);     // after Finish(), `buffer` contains the archive
  ~ZipWriter();

  // Times are Unix seconds; -1 is the current time.
  void AddFolder(const std::string& name, int64_t time = -1);
  void Add(const std::string& name, std::span<const uint8_t> content, int64_t time = -1);
  void BeginEntry(const std::string& name, int64_t time = -1);
  void Write(std::span<const uint8_t> part);
  void EndEntry();
  void Finish();

 private:
  struct Archive;
  std::unique_ptr<Archive> _archive;
};

}  // namespace engine
