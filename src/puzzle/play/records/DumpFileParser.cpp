#include "puzzle/play/records/DumpFileParser.h"

#include "PuzzleDumpInfo.pb.h"
#include "engine/files/Files.h"
#include "engine/files/Zip.h"
#include "engine/files/network/Messages.h"
#include "engine/files/text/Pattern.h"
#include "puzzle/play/records/DumpTCPUtils.h"

namespace {

/// Reads messages from the first entry of a zip file.
class RecordReader {
 public:
  explicit RecordReader(const std::string& path) : _archive(path) {
    if (_archive.Entries().empty()) throw ZipError("the archive is empty");
    _archive.Open(0);
  }

  bool Read(std::span<uint8_t> all) {
    for (int count = 0; !all.empty(); all = all.subspan(count))
      if ((count = _archive.ReadChunk(all)) == 0) return false;
    return true;
  }

  template <class Message>
  Shared<Message> Next() {
    const Bytes* payload = _receiver.ReceiveOnePackage(*this);
    try {
      return payload ? std::make_shared<Message>(ParseMessage<Message>(*payload)) : nullptr;
    } catch (const MessageError& error) {
      Log::Warning("[PuzzleDumper] The record ends: {}", error.what());
      return nullptr;
    }
  }

 private:
  ZipReader _archive;
  PackageReceiver _receiver;
};

bool IsLastMessage(const Puzzle::PuzzleGameMessage& message) {
  return message.messagetype() == Puzzle::GAME_WIN || message.messagetype() == Puzzle::GAME_FAIL;
}

std::vector<int> NumbersAfter(const std::string& label, const std::string& text) {
  std::vector<int> numbers;
  for (const auto& match : Pattern(label + "([0-9]+)").FindAll(text))
    numbers.push_back(TryParse<int>(match.Group(1)).value_or(-1));
  return numbers;
}

}  // namespace

std::optional<PuzzleRecord> DumpFileParser::ReadRecord(const std::string& path) {
  if (!Files::FileExists(path)) return std::nullopt;
  try {
    RecordReader stream(path);
    PuzzleRecord record{stream.Next<Puzzle::PuzzleGameMainInfo>()};
    if (!record.heading) throw ZipError("there is no heading");
    while (auto message = stream.Next<Puzzle::PuzzleGameMessage>()) {
      record.messages.push_back(message);
      if (IsLastMessage(*message)) break;
    }
    return record;
  } catch (const ZipError& error) {
    Log::Warning("[PuzzleDumper] {} is broken: {}", path, error.what());
    return std::nullopt;
  }
}

std::optional<std::vector<FastVector2Int>> DumpFileParser::ParseTesselLog(const std::string& path) {
  std::optional<PuzzleRecord> record = ReadRecord(path);
  if (!record) return std::nullopt;
  Log::Info("Info {} uuid {} seed {}", record->heading->levelid(), record->heading->uuid(),
            record->heading->startseed());
  std::vector<FastVector2Int> swaps;
  for (const auto& message : record->messages)
    if (message->has_useraction() && !IsLastMessage(*message))
      swaps.emplace_back(message->useraction().switchfrom(), message->useraction().switchto());
  return swaps;
}

std::vector<FastVector2Int> DumpFileParser::ParseQRVL(const std::string& text) {
  std::vector<int> from = NumbersAfter("switch_from:", text), to = NumbersAfter("switch_to:", text);
  std::vector<FastVector2Int> swaps;
  for (size_t at = 0; at < std::min(from.size(), to.size()); ++at) swaps.emplace_back(from[at], to[at]);
  return swaps;
}
