#include <zlib.h>

#include <ctime>
#include <limits>

#include "engine/files/Binary.h"
#include "engine/files/Files.h"
#include "engine/files/Zip.h"

namespace engine {
namespace {

constexpr uint16_t Version = 20, Utf8Names = 1 << 11, Deflated = 8, Stored = 0;
constexpr size_t SizesAt = 14;  // position of the checksum and the sizes in an entry's local header

struct Written {
  std::string name;
  uint32_t time = 0, crc = 0, packed = 0, size = 0, at = 0;
  uint16_t method = Stored;
};

/// Returns the date and time in the format of ZIP: local time, in steps of two seconds, from 1980 on. -1 is the current
/// time.
uint32_t ToZipTime(int64_t seconds) {
  constexpr uint32_t First = (1 << 21) | (1 << 16);
  time_t time = seconds;
  if (seconds < 0) time = std::time(nullptr);
  tm local{};
  if (!localtime_r(&time, &local) || local.tm_year < 80) return First;
  return uint32_t(local.tm_year - 80) << 25 | uint32_t(local.tm_mon + 1) << 21 | uint32_t(local.tm_mday) << 16 |
         uint32_t(local.tm_hour) << 11 | uint32_t(local.tm_min) << 5 | uint32_t(local.tm_sec / 2);
}

uint32_t To32Bits(uint64_t number) {
  if (number > std::numeric_limits<uint32_t>::max()) throw ZipError("an archive holds no more than 4 GB");
  return static_cast<uint32_t>(number);
}

/// Writes the fields that an entry has both in its local header and in the central directory.
void WriteCommonFields(BinaryWriter& head, const Written& entry) {
  head.Write(Version);
  head.Write(Utf8Names);
  head.Write(entry.method);
  head.Write(entry.time);
  head.Write(entry.crc);
  head.Write(entry.packed);
  head.Write(entry.size);
  head.Write(static_cast<uint16_t>(entry.name.size()));
  head.Write(uint16_t{0});
}

}  // namespace

struct ZipWriter::Archive {
  explicit Archive(int packing) : level(packing) {}

  void Append(std::span<const uint8_t> bytes) {
    if (buffer)
      buffer->insert(buffer->end(), bytes.begin(), bytes.end());
    else if (!file->Stream()->Write(bytes))
      throw ZipError("the archive cannot be written");
    length += bytes.size();
  }
  void WriteAt(size_t at, const Bytes& bytes) {
    if (buffer) {
      std::copy(bytes.begin(), bytes.end(), buffer->begin() + at);
      return;
    }
    FileStream& stream = *file->Stream();
    if (!stream.Seek(at) || !stream.Write(bytes) || !stream.Seek(length))
      throw ZipError("the archive cannot be written");
  }
  void BeginEntry(const std::string& name, int64_t time, uint16_t method) {
    if (name.size() > 0xffff || entries.size() == 0xffff) throw ZipError("an archive cannot hold " + name);
    entries.push_back({name, ToZipTime(time), 0, 0, 0, To32Bits(length), method});
    BinaryWriter head;
    head.Write(0x04034b50);
    WriteCommonFields(head, entries.back());
    head.WriteBytes({reinterpret_cast<const uint8_t*>(name.data()), name.size()});
    Append(head.Data());
  }
  void CompressAndAppend(std::span<const uint8_t> part, int flush) {
    Written& entry = entries.back();
    // Skip empty parts, because crc32_z() would reset the checksum.
    if (!part.empty()) entry.crc = crc32_z(entry.crc, part.data(), part.size());
    entry.size = To32Bits(uint64_t{entry.size} + part.size());
    uint8_t room[1 << 14];
    stream.next_in = const_cast<uint8_t*>(part.data());
    stream.avail_in = static_cast<uInt>(part.size());
    do {
      stream.next_out = room;
      stream.avail_out = sizeof room;
      deflate(&stream, flush);
      size_t count = sizeof room - stream.avail_out;
      entry.packed = To32Bits(uint64_t{entry.packed} + count);
      Append({room, count});
    } while (stream.avail_out == 0);
  }
  void EndEntry() {
    CompressAndAppend({}, Z_FINISH);
    deflateEnd(&stream);
    packing = false;
    BinaryWriter sizes;
    sizes.Write(entries.back().crc);
    sizes.Write(entries.back().packed);
    sizes.Write(entries.back().size);
    WriteAt(entries.back().at + SizesAt, sizes.Data());
  }
  void Finish() {
    BinaryWriter list;
    for (const Written& entry : entries) {
      list.Write(0x02014b50);
      list.Write(Version);
      WriteCommonFields(list, entry);
      list.WriteBytes(Bytes(6));  // comment length, disk number and internal attributes, all 0
      list.Write(uint32_t{entry.name.ends_with('/') ? 0x10u : 0u});
      list.Write(entry.at);
      list.WriteBytes({reinterpret_cast<const uint8_t*>(entry.name.data()), entry.name.size()});
    }
    uint32_t size = To32Bits(list.Data().size()), at = To32Bits(length);
    list.Write(0x06054b50);
    list.Write(uint32_t{0});
    list.Write(static_cast<uint16_t>(entries.size()));
    list.Write(static_cast<uint16_t>(entries.size()));
    list.Write(size);
    list.Write(at);
    list.Write(uint16_t{0});
    Append(list.Data());
    if (file && !file->Commit()) throw ZipError("the archive cannot take its place");
  }

  int level;
  std::unique_ptr<NewFile> file;
  Shared<Bytes> buffer;
  uint64_t length = 0;
  std::vector<Written> entries;
  z_stream stream{};
  bool packing = false, finished = false;
};

ZipWriter::ZipWriter(const std::string& file, int level) : _archive(std::make_unique<Archive>(level)) {
  _archive->file = std::make_unique<NewFile>(file);
  if (!_archive->file->Stream()) throw ZipError("cannot write " + file);
}
ZipWriter::ZipWriter(Shared<Bytes> buffer, int level) : _archive(std::make_unique<Archive>(level)) {
  buffer->clear();
  _archive->buffer = std::move(buffer);
}
ZipWriter::~ZipWriter() {
  if (_archive->packing) deflateEnd(&_archive->stream);
}

void ZipWriter::AddFolder(const std::string& name, int64_t time) {
  EndEntry();
  _archive->BeginEntry(name.ends_with('/') ? name : name + "/", time, Stored);
}

void ZipWriter::Add(const std::string& name, std::span<const uint8_t> content, int64_t time) {
  BeginEntry(name, time);
  Write(content);
  EndEntry();
}

void ZipWriter::BeginEntry(const std::string& name, int64_t time) {
  EndEntry();
  _archive->BeginEntry(name, time, Deflated);
  _archive->stream = {};
  if (deflateInit2(&_archive->stream, _archive->level, Z_DEFLATED, -MAX_WBITS, 8, Z_DEFAULT_STRATEGY) != Z_OK)
    throw ZipError("a level of packing is from 0 to 9");
  _archive->packing = true;
}

void ZipWriter::Write(std::span<const uint8_t> part) {
  if (!_archive->packing) throw ZipError("no entry is open");
  constexpr size_t Piece = 1 << 30;  // maximum size of a part, because zlib counts with 32 bits
  for (; !part.empty(); part = part.subspan(std::min(part.size(), Piece)))
    _archive->CompressAndAppend(part.first(std::min(part.size(), Piece)), Z_NO_FLUSH);
}

void ZipWriter::EndEntry() {
  if (_archive->packing) _archive->EndEntry();
}

void ZipWriter::Finish() {
  if (_archive->finished) return;
  EndEntry();
  _archive->Finish();
  _archive->finished = true;
}

}  // namespace engine
