#include "engine/files/Files.h"

#include <fcntl.h>
#include <fnmatch.h>
#include <sys/stat.h>
#include <sys/statvfs.h>
#include <unistd.h>

#include <filesystem>

#include "engine/core/Log.h"
#include "engine/files/Paths.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

std::span<const uint8_t> BytesOf(std::string_view text) {
  return {reinterpret_cast<const uint8_t*>(text.data()), text.size()};
}

bool LogFailure(const char* what, const std::string& path, const std::string& why) {
  Log::Error("Could not {0} {1}: {2}", what, path, why);
  return false;
}

/// Calls `change` with the resolved path. Returns false and logs an error if it fails, or if the path is in the
/// package.
template <class F>
bool TryChange(const char* what, const std::string& path, F&& change) {
  if (!Paths::Writable(path)) return LogFailure(what, path, "the package is read-only");
  try {
    change(fs::path(Paths::Resolve(path)));
    return true;
  } catch (const fs::filesystem_error& error) {
    return LogFailure(what, path, error.code().message());
  }
}

std::vector<std::string> ListNames(const std::string& folder, std::string_view pattern, fs::file_type type) {
  std::vector<std::string> names;
  std::error_code none;  // errors are ignored: a missing folder has no files
  for (const auto& entry : fs::directory_iterator(Paths::Resolve(folder), none)) {
    std::string name = entry.path().filename().string();
    if (entry.status(none).type() == type && fnmatch(std::string(pattern).c_str(), name.c_str(), 0) == 0)
      names.push_back(std::move(name));
  }
  std::sort(names.begin(), names.end());
  return names;
}

/// Returns the free bytes of a disk, without the last megabyte, which is reserved for saves. If `disk` is null, the
/// free space is unknown, and the result is INT64_MAX.
int64_t FreeSpaceOn(const struct statvfs* disk) {
  constexpr int64_t ForSaves = 1 << 20;
  if (!disk || disk->f_blocks == 0) return INT64_MAX;
  return std::max<int64_t>(0, static_cast<int64_t>(disk->f_bavail * disk->f_frsize) - ForSaves);
}

}  // namespace

bool Files::FileExists(const std::string& path) {
  std::error_code none;
  return fs::is_regular_file(Paths::Resolve(path), none);
}
bool Files::FolderExists(const std::string& path) {
  std::error_code none;
  return fs::is_directory(Paths::Resolve(path), none);
}
int64_t Files::Size(const std::string& path) {
  std::error_code none;
  auto size = fs::file_size(Paths::Resolve(path), none);
  return none ? 0 : static_cast<int64_t>(size);
}

int64_t Files::FreeSpace(const std::string& folder) {
  struct statvfs disk;
  return FreeSpaceOn(statvfs(Paths::Resolve(folder).c_str(), &disk) == 0 ? &disk : nullptr);
}

std::optional<Bytes> Files::Read(const std::string& path) {
  if (!FileExists(path)) return {};
  auto file = FileStream::Open(path, FileStream::Mode::Read);
  if (!file) return {};
  Bytes bytes(file->Length());
  size_t have = 0;
  while (have < bytes.size()) {
    int more = file->Read(std::span(bytes).subspan(have));
    if (more < 0) return {};
    if (more == 0) break;  // the file has become shorter while it was being read
    have += more;
  }
  bytes.resize(have);
  return bytes;
}

std::optional<std::string> Files::ReadText(const std::string& path) {
  constexpr std::string_view Mark = "\xEF\xBB\xBF";
  auto bytes = Read(path);
  if (!bytes) return {};
  std::string_view text(reinterpret_cast<const char*>(bytes->data()), bytes->size());
  return std::string(text.substr(text.starts_with(Mark) ? Mark.size() : 0));
}

bool Files::Write(const std::string& path, std::span<const uint8_t> bytes) {
  NewFile file(path);
  return file.Stream() && file.Stream()->Write(bytes) && file.Commit();
}
bool Files::WriteText(const std::string& path, std::string_view text) {
  NewFile file(path, FileStream::Mode::Save);
  return file.Stream() && file.Stream()->Write(BytesOf(text)) && file.Commit();
}
bool Files::WriteTextAndSync(const std::string& path, std::string_view text) {
  NewFile file(path, FileStream::Mode::Save);
  return file.Stream() && file.Stream()->Write(BytesOf(text)) && file.CommitAndSync();
}

bool Files::Append(const std::string& path, std::span<const uint8_t> bytes) {
  auto file = FileStream::Open(path, FileStream::Mode::Write);
  return file && file->Seek(file->Length()) && file->Write(bytes);
}

bool Files::Copy(const std::string& from, const std::string& to) {
  auto source = FileStream::Open(from, FileStream::Mode::Read);
  NewFile target(to);
  if (!source || !target.Stream()) return false;
  std::vector<uint8_t> piece(1 << 16);
  int count;
  while ((count = source->Read(piece)) > 0)
    if (!target.Stream()->Write(std::span(piece).first(count))) return false;
  return count == 0 && target.Commit();
}

bool Files::Move(const std::string& from, const std::string& to) {
  if (!Paths::Writable(from)) return LogFailure("move", from, "the package is read-only");
  return TryChange("move to", to, [&](const fs::path& target) { fs::rename(Paths::Resolve(from), target); });
}
bool Files::Delete(const std::string& path) {
  return TryChange("delete", path, [](const fs::path& file) { fs::remove(file); });
}
bool Files::MakeFolder(const std::string& path) {
  return TryChange("make", path, [](const fs::path& folder) { fs::create_directories(folder); });
}
bool Files::DeleteFolder(const std::string& path) {
  return TryChange("delete", path, [](const fs::path& folder) { fs::remove_all(folder); });
}
bool Files::SyncFolder(const std::string& path) {
  const auto sync = [](const std::string& one) {
    auto file = FileStream::Open(one, FileStream::Mode::Read);
    return file && file->Sync();
  };
  return std::ranges::all_of(List(path), [&](const std::string& name) { return sync(path + "/" + name); }) &&
         std::ranges::all_of(ListFolders(path),
                             [&](const std::string& name) { return SyncFolder(path + "/" + name); }) &&
         sync(path);
}

std::vector<std::string> Files::List(const std::string& folder, std::string_view pattern) {
  return ListNames(folder, pattern, fs::file_type::regular);
}
std::vector<std::string> Files::ListFolders(const std::string& folder) {
  return ListNames(folder, "*", fs::file_type::directory);
}
bool Files::DeleteMatching(const std::string& folder, std::string_view pattern) {
  bool all = true;
  for (const std::string& name : List(folder, pattern)) all &= Delete(folder + "/" + name);
  return all;
}

std::unique_ptr<FileStream> FileStream::Open(const std::string& path, Mode mode) {
  bool reads = mode == Mode::Read;
  const char* what = reads ? "open" : "write";
  if (!reads && !Paths::Writable(path)) {
    LogFailure(what, path, "the package is read-only");
    return nullptr;
  }
  std::string real = Paths::Resolve(path), folder = fs::path(real).parent_path().string();
  if (!reads && !folder.empty() && !Files::FolderExists(folder)) Files::MakeFolder(folder);
  int handle = open(real.c_str(), (reads ? O_RDONLY : O_RDWR | O_CREAT) | O_CLOEXEC, 0644);
  if (handle < 0) {
    LogFailure(what, path, std::strerror(errno));
    return nullptr;
  }
  return std::unique_ptr<FileStream>(new FileStream(handle, path, mode));
}

FileStream::FileStream(int handle, std::string path, Mode mode)
    : _handle(handle), _path(std::move(path)), _mode(mode) {}
FileStream::~FileStream() { close(_handle); }

bool FileStream::LogIfFailed(bool fine, const char* what) const {
  return fine || LogFailure(what, _path, std::strerror(errno));
}

int64_t FileStream::Length() const {
  struct stat facts;
  return fstat(_handle, &facts) == 0 ? facts.st_size : 0;
}
int64_t FileStream::Position() const { return lseek(_handle, 0, SEEK_CUR); }
bool FileStream::Seek(int64_t position) { return LogIfFailed(lseek(_handle, position, SEEK_SET) >= 0, "seek in"); }
bool FileStream::SetLength(int64_t length) { return LogIfFailed(ftruncate(_handle, length) == 0, "set the length of"); }
bool FileStream::Sync() { return LogIfFailed(fdatasync(_handle) == 0, "sync"); }

int FileStream::Read(std::span<uint8_t> buffer) {
  ssize_t count;
  do count = read(_handle, buffer.data(), std::min<size_t>(buffer.size(), 1 << 30));
  while (count < 0 && errno == EINTR);
  LogIfFailed(count >= 0, "read");
  return static_cast<int>(count);
}

bool FileStream::Write(std::span<const uint8_t> bytes) {
  struct statvfs disk;
  if (_mode != Mode::Save && FreeSpaceOn(fstatvfs(_handle, &disk) == 0 ? &disk : nullptr) < std::ssize(bytes)) {
    Log::Warning("{} has no room: the rest of the disk is for saves", _path);
    return false;
  }
  while (!bytes.empty()) {
    ssize_t count = write(_handle, bytes.data(), bytes.size());
    if (count < 0 && errno == EINTR) continue;
    if (!LogIfFailed(count > 0, "write")) return false;
    bytes = bytes.subspan(count);
  }
  return true;
}

std::optional<int64_t> FileStream::Reserve(int64_t bytes) {
  constexpr int64_t Page = 4096;
  int64_t have = 0, more = Page;
  while (more * 2 <= bytes) more *= 2;
  for (; more >= Page && have < bytes; more /= 2) {
    if (fallocate(_handle, FALLOC_FL_KEEP_SIZE, Length() + have, more) == 0)
      have += more;
    else if (errno != ENOSPC && errno != EDQUOT)
      return {};
  }
  return have;
}

NewFile::NewFile(const std::string& path, FileStream::Mode mode) : _path(path) {
  // Write the new version to a temporary file. Its name contains a number, because two threads may write the same file
  // at the same time. The last Commit() wins.
  static std::atomic<int> last = 0;
  _draft = path + "~" + std::to_string(++last);
  _stream = FileStream::Open(_draft, mode);
  // Empty the temporary file. A run that was killed may have left a file with this name.
  if (_stream && !_stream->SetLength(0)) _stream = nullptr;
}

NewFile::~NewFile() {
  if (_stream) Files::Delete(_draft);
}

FileStream* NewFile::Stream() const { return _stream.get(); }

bool NewFile::Commit() {
  if (!_stream || !Files::Move(_draft, _path)) return false;
  _stream = nullptr;
  return true;
}

bool NewFile::CommitAndSync() {
  if (!_stream || !_stream->Sync() || !Commit()) return false;
  std::string folder = fs::path(_path).parent_path().string();
  auto place = FileStream::Open(folder.empty() ? "." : folder, FileStream::Mode::Read);
  return place && place->Sync();
}

}  // namespace engine
