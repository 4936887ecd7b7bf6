#include <google/protobuf/util/json_util.h>

#include "PuzzleDumpInfo.pb.h"
#include "fuzz/JsonInput.h"
#include "fuzz/Playing.h"
#include "puzzle/play/records/ReloadGameCommand.h"

/// An agent (a program that plays levels) can send a saved game into a running level. The level must refuse it, or
/// continue from it. The input is the saved game as JSON.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  Puzzle::PuzzleGameFullInfo save;
  if (!google::protobuf::util::JsonStringToMessage(std::string(TextOf(data, size)), &save).ok()) return 0;
  PlayedLevel level("Tight");
  level.Play(5);
  level.Raise(ReloadGameCommand(save));
  level.Play(50);
  return 0;
}
