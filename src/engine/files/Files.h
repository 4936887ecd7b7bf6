#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Values.h"

namespace engine {

/// Functions for whole files and folders. Thread-safe. Every path goes through Paths::Resolve(). Reading a missing file
/// returns nullopt. A change that fails returns false and logs an error. WriteText() may use the disk space that is
/// reserved for saves, so use it only for small files.
struct Files {
  static bool FileExists(const std::string& path);
  static bool FolderExists(const std::string& path);
  static int64_t Size(const std::string& path);  // 0 if the file is missing
  /// Returns how many bytes can still be written to the folder's disk. The last megabyte is not included, because it's
  /// reserved for saves. Returns INT64_MAX if the free space is unknown.
  static int64_t FreeSpace(const std::string& folder);
  static std::optional<Bytes> Read(const std::string& path);
  static std::optional<std::string> ReadText(const std::string& path);  // removes a UTF-8 byte order mark

  /// Replaces the file atomically; open handles keep the old content. Creates missing folders.
  static bool Write(const std::string& path, std::span<const uint8_t> bytes);
  static bool WriteText(const std::string& path, std::string_view text);
  /// Writes the text and waits until it's physically on the disk. Use this for records that must survive a power
  /// failure.
  static bool WriteTextAndSync(const std::string& path, std::string_view text);
  static bool Append(const std::string& path, std::span<const uint8_t> bytes);

  static bool Copy(const std::string& from, const std::string& to);  // replaces an existing file
  static bool Move(const std::string& from, const std::string& to);  // replaces an existing file
  static bool Delete(const std::string& path);                       // also true if the file doesn't exist
  static bool MakeFolder(const std::string& path);                   // also creates its parents
  static bool DeleteFolder(const std::string& path);                 // also deletes everything in it
  /// Waits until all files in the folder and its sub-folders are physically on the disk.
  static bool SyncFolder(const std::string& path);

  /// Returns the names of a folder's files that match the pattern, for example "User*.bin", sorted by name. Doesn't
  /// search sub-folders.
  static std::vector<std::string> List(const std::string& folder, std::string_view pattern = "*");
  static std::vector<std::string> ListFolders(const std::string& folder);
  static bool DeleteMatching(const std::string& folder, std::string_view pattern);
};

/// An open file, for reading and writing in parts. The destructor closes the file.
class FileStream {
 public:
  /// Write and Save keep the content of an existing file, and create a missing file and its folders. On a disk that is
  /// nearly full, Write fails, because the last megabyte is reserved for Save.
  enum class Mode { Read, Write, Save };
  /// Opens a file. Returns null and logs an error if the file can't be opened.
  static std::unique_ptr<FileStream> Open(const std::string& path, Mode mode);
  ~FileStream();
  FileStream(const FileStream&) = delete;
  FileStream& operator=(const FileStream&) = delete;

  int64_t Length() const;
  int64_t Position() const;
  bool Seek(int64_t position);
  bool SetLength(int64_t length);
  int Read(std::span<uint8_t> buffer);  // returns the number of bytes, 0 at the end of the file, -1 on an error
  bool Write(std::span<const uint8_t> bytes);
  /// Reserves disk space behind the end of the file, or as much as is free. No other file can use this space, even
  /// after a restart, until SetLength() releases it. Returns how many bytes are reserved, or nullopt if the disk can't
  /// reserve space.
  std::optional<int64_t> Reserve(int64_t bytes);
  /// Waits until all written data is physically on the disk.
  bool Sync();

 private:
  FileStream(int handle, std::string path, Mode mode);
  bool LogIfFailed(bool fine, const char* what) const;
  int _handle;
  std::string _path;
  Mode _mode;
};

/// Writes a new version of a file in parts. Commit() replaces the old version atomically. Without Commit(), the
/// destructor deletes the new version.
class NewFile {
 public:
  explicit NewFile(const std::string& path, FileStream::Mode mode = FileStream::Mode::Write);
  ~NewFile();
  NewFile(const NewFile&) = delete;
  NewFile& operator=(const NewFile&) = delete;

  FileStream* Stream() const;  // null if the file couldn't be created, and after Commit()
  bool Commit();
  /// Replaces the old version, and waits until the new one is physically on the disk.
  bool CommitAndSync();

 private:
  std::string _path, _draft;
  std::unique_ptr<FileStream> _stream;
};

}  // namespace engine
