#pragma once
#include "PuzzleDumpInfo.pb.h"
#include "engine/files/network/Messages.h"
#include "engine/script/Scripts.h"
#include "puzzle/Level.h"
#include "puzzle/play/records/DumpFileParser.h"
#include "puzzle/play/records/PuzzleDumper.h"
#include "puzzle/play/records/PuzzleDumperConfig.h"
#include "puzzle/play/records/PuzzleLocalDumper.h"
#include "puzzle/play/run/LevelEvents.h"

/// Base of tests that record or replay a level, or let a program play it.
class RecordsTest : public LevelTest {
 protected:
  /// A board that often has no possible move, because it is so small.
  static constexpr const char* Narrow = R"(
    moves 12
    colours r g b y c
    pieces
      . . . .
      . . . .
      . . . .
      . . . .
  )";

  void TearDown() override {
    Override("PuzzleGameMain.StartGame", "nil");
    LevelTest::TearDown();
    PuzzleDumperConfig::TestLevelName = "";
    PuzzleDumperConfig::AutoSimServer = true;
    PuzzleDumperConfig::DumpLocalLog = false;
  }

  void OpenWith(DumpType type, std::string_view drawn, int seed = 1, int replayed = -1) {
    Override("PuzzleGameMain.StartGame", Format(R"(function(...)
      local dumper = FindActiveObject("PuzzleDumper"):Get(PuzzleDumper)
      dumper.dumpType, dumper.localDumpLogIndex = {0}, {1}
      dumper:RecreateWorkers()
      dumper:StartWork()
      ORIGINAL(...)
    end)",
                                                static_cast<int>(type), replayed));
    Open(drawn, seed);
  }

  static PuzzleRecord Record(int number) {
    return DumpFileParser::ReadRecord(PuzzleLocalDumper::RecordPath(number)).value();
  }

  static void ExpectSame(const PuzzleRecord& first, const PuzzleRecord& second) {
    ASSERT_EQ(first.messages.size(), second.messages.size());
    for (size_t at = 0; at < first.messages.size(); ++at)
      EXPECT_TRUE(SameMessage(*first.messages[at], *second.messages[at])) << "at move " << at;
  }

 private:
  static void Override(const std::string& operation, const std::string& function) {
    RunScript(Format("ORIGINAL = Override('{0}', {1})", operation, function), "test");
  }
};
