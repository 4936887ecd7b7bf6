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

/// Whole files and folders, free on every thread. Every path goes through Paths::Resolve. What is missing reads as
/// none; a change that fails is false and leaves a log line. Texts are small records, and may take the room of saves.
struct Files {
  static bool Exists(const std::string& path);
  static bool FolderExists(const std::string& path);
  static int64_t Size(const std::string& path);  // 0 when missing
  /// How many bytes may still be written into it, as far as anyone knows. The disk's last megabyte is for saves.
  static int64_t Room(const std::string& folder);
  static std::optional<Bytes> Read(const std::string& path);
  static std::optional<std::string> ReadText(const std::string& path);  // without a byte order mark

  /// The old file stays whole until the new one is: who has it open keeps it. Missing folders are made.
  static bool Write(const std::string& path, std::span<const uint8_t> bytes);
  static bool WriteText(const std::string& path, std::string_view text);
  /// Comes back when the disk has it, so that it can tell of what else is there.
  static bool WriteTextToDisk(const std::string& path, std::string_view text);
  static bool Append(const std::string& path, std::span<const uint8_t> bytes);

  static bool Copy(const std::string& from, const std::string& to);  // over an existing file
  static bool Move(const std::string& from, const std::string& to);  // over an existing file
  static bool Delete(const std::string& path);                       // true also when there was none
  static bool MakeFolder(const std::string& path);                   // with its parents
  static bool DeleteFolder(const std::string& path);                 // with all that is in it
  /// Comes back when the disk has every file in it.
  static bool SyncFolder(const std::string& path);

  /// Files of one folder, in order of name: "User*.bin"; sub-folders are not searched.
  static std::vector<std::string> List(const std::string& folder, std::string_view pattern = "*");
  static std::vector<std::string> ListFolders(const std::string& folder);
  static bool DeleteMatching(const std::string& folder, std::string_view pattern);
};

/// An open file, for what comes or goes in pieces. Closed with its last hold.
class FileStream {
 public:
  /// Write keeps what is there, and makes what is not, folders too. On a disk that is nearly full it fails: what is
  /// left is for Save.
  enum class Mode { Read, Write, Save };
  /// None, with a log line, when it cannot be opened.
  static std::unique_ptr<FileStream> Open(const std::string& path, Mode mode);
  ~FileStream();
  FileStream(const FileStream&) = delete;
  FileStream& operator=(const FileStream&) = delete;

  int64_t Length() const;
  int64_t Position() const;
  bool Seek(int64_t position);
  bool SetLength(int64_t length);
  int Read(std::span<uint8_t> room);  // how much was read, 0 at the end, -1 on a failure
  bool Write(std::span<const uint8_t> bytes);
  /// Takes so much of the disk for what will stand behind the end, or less where there is less; gives how much. Nobody
  /// else can fill that, also over restarts, until SetLength gives it back.
  int64_t Reserve(int64_t bytes);
  /// Comes back when the disk has everything.
  bool Sync();

 private:
  FileStream(int handle, std::string path, Mode mode);
  bool Check(bool fine, const char* what) const;
  int _handle;
  std::string _path;
  Mode _mode;
};

/// The next version of a file, written in pieces: it takes the old one's place at Commit, and is gone without it.
class NewFile {
 public:
  explicit NewFile(const std::string& path, FileStream::Mode mode = FileStream::Mode::Write);
  ~NewFile();
  NewFile(const NewFile&) = delete;
  NewFile& operator=(const NewFile&) = delete;

  FileStream* Stream() const;  // none when it could not be made
  bool Commit();
  /// Comes back when the disk has the new file in its place.
  bool CommitToDisk();

 private:
  std::string _path, _draft;
  std::unique_ptr<FileStream> _stream;
};

}  // namespace engine
