#include "PuzzleDumpInfo.pb.h"
#include "engine/files/network/Messages.h"
#include "fuzz/Fuzz.h"
#include "puzzle/play/records/DumpTCPUtils.h"
#include "puzzle/play/records/PuzzleDumpCollector.h"

namespace {

struct Peer {
  bool Read(std::span<uint8_t> all) {
    if (all.size() > sent.size()) return false;
    std::ranges::copy(sent.first(all.size()), all.begin());
    sent = sent.subspan(all.size());
    return true;
  }

  std::span<const uint8_t> sent;
};

void RecoverBoard(const Puzzle::BoardInfo& board) {
  for (const auto& region : board.subregions()) PuzzleDumpCollector::RecoverTargets(region);
  for (const auto& block : board.blocks()) {
    PuzzleDumpCollector::RecoverBlockStatus(block);
    PuzzleDumpCollector::RecoverNode(block);
  }
}

}  // namespace

/// Reads what an agent (a program that plays levels) sends over the network: packages with commands, which may contain
/// saved boards.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  Log::Switch(false);
  Peer peer{{data, size}};
  PackageReceiver receiver;
  try {
    while (const Bytes* payload = receiver.ReceiveOnePackage(peer)) {
      Require(payload->size() <= DumpTCPUtils::LongestPayload);
      auto command = ParseMessage<Puzzle::ActionCommand>(*payload);
      for (const auto& board : command.loadedgame().boards()) RecoverBoard(board);
    }
  } catch (const MessageError&) {
  }
  return 0;
}
