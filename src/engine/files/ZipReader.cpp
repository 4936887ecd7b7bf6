#include <zip.h>

#include <filesystem>

#include "engine/files/Files.h"
#include "engine/files/Paths.h"
#include "engine/files/Zip.h"

namespace engine {
namespace {

[[noreturn]] void ThrowZipError(zip_error_t* error, const std::string& what) {
  std::string text = what + ": " + zip_error_strerror(error);
  switch (zip_error_code_zip(error)) {
    case ZIP_ER_COMPNOTSUPP:
    case ZIP_ER_ENCRNOTSUPP:
    case ZIP_ER_NOPASSWD:
    case ZIP_ER_MULTIDISK:
    case ZIP_ER_OPNOTSUPP:
      throw ZipNotSupported(text);
    default:
      throw ZipError(text);
  }
}

}  // namespace

struct ZipReader::Archive {
  ~Archive() {
    if (open) zip_fclose(open);
    if (zip) zip_discard(zip);
  }
  void OpenSource(zip_source_t* source, zip_error_t* error) {
    if (source) zip = zip_open_from_source(source, ZIP_RDONLY, error);
    if (zip) return ReadEntries();
    if (source) zip_source_free(source);
    ThrowZipError(error, "the archive cannot be read");
  }
  void ReadEntries() {
    int64_t count = zip_get_num_entries(zip, 0);
    for (int64_t at = 0; at < count; ++at) {
      zip_stat_t facts;
      if (zip_stat_index(zip, at, 0, &facts) != 0) ThrowZipError(zip_get_error(zip), "the archive's list is broken");
      std::string name = facts.name;
      std::replace(name.begin(), name.end(), '\\', '/');  // some ZIP programs write backslashes
      bool folder = name.ends_with('/');
      entries.push_back({std::move(name), static_cast<int64_t>(facts.size), facts.mtime, facts.crc, folder});
    }
  }

  Bytes bytes;
  zip_t* zip = nullptr;
  zip_file_t* open = nullptr;
  std::vector<ZipEntry> entries;
};

ZipReader::ZipReader(const std::string& file) : _archive(std::make_unique<Archive>()) {
  zip_error_t error;
  zip_error_init(&error);
  // Pass an open file instead of a path, because the file on the disk may be replaced while the archive is in use.
  FILE* handle = fopen(Paths::Resolve(file).c_str(), "rbe");
  if (!handle) throw ZipError("cannot open " + file);
  zip_source_t* source = zip_source_filep_create(handle, 0, -1, &error);
  if (!source) fclose(handle);
  _archive->OpenSource(source, &error);
}

ZipReader::ZipReader(Bytes archive) : _archive(std::make_unique<Archive>()) {
  zip_error_t error;
  zip_error_init(&error);
  _archive->bytes = std::move(archive);
  _archive->OpenSource(zip_source_buffer_create(_archive->bytes.data(), _archive->bytes.size(), 0, &error), &error);
}

ZipReader::~ZipReader() = default;

const std::vector<ZipEntry>& ZipReader::Entries() const { return _archive->entries; }

void ZipReader::Open(int entry) {
  if (_archive->open) zip_fclose(_archive->open);
  _archive->open = zip_fopen_index(_archive->zip, entry, 0);
  if (!_archive->open) ThrowZipError(zip_get_error(_archive->zip), "an entry cannot be read");
}

int ZipReader::ReadChunk(std::span<uint8_t> room) {
  if (!_archive->open) throw ZipError("no entry is open");
  int64_t count = zip_fread(_archive->open, room.data(), room.size());
  if (count < 0) ThrowZipError(zip_file_get_error(_archive->open), "an entry is broken");
  return static_cast<int>(count);
}

Bytes ZipReader::Read(int entry) {
  Open(entry);
  constexpr int64_t MaxReservedBytes = 8 << 20;  // limit for the reserved memory, because the stored size may be wrong
  Bytes all;
  all.reserve(std::clamp<int64_t>(Entries()[entry].Size, 0, MaxReservedBytes));
  uint8_t chunk[1 << 14];
  while (int count = ReadChunk(chunk)) all.insert(all.end(), chunk, chunk + count);
  return all;
}

void ZipReader::Unpack(const std::string& folder) {
  namespace fs = std::filesystem;
  if (!Files::MakeFolder(folder)) throw ZipError("cannot unpack into " + folder);
  for (size_t at = 0; at < Entries().size(); ++at) {
    const ZipEntry& entry = Entries()[at];
    if (entry.Name.empty()) continue;
    fs::path inside = fs::path(entry.Name).lexically_normal();
    if (inside.is_absolute() || *inside.begin() == "..") throw ZipError(entry.Name + " lies outside the folder");
    std::string path = folder + "/" + inside.string();
    if (entry.Folder) {
      if (!Files::MakeFolder(path)) throw ZipError("cannot make " + path);
      continue;
    }
    NewFile file(path);
    Open(static_cast<int>(at));
    uint8_t chunk[1 << 14];
    bool fine = file.Stream();
    while (int count = fine ? ReadChunk(chunk) : 0) fine = file.Stream()->Write({chunk, static_cast<size_t>(count)});
    if (!fine || !file.Commit()) throw ZipError("cannot write " + path);
  }
}

}  // namespace engine
