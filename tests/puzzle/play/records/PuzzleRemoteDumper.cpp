#include <chrono>
#include <filesystem>
#include <fstream>
#include <future>
#include <thread>

#include "engine/files/network/Sockets.h"
#include "engine/ui/Keys.h"
#include "puzzle/model/shapes/PotentialPopGroup.h"
#include "puzzle/play/records/DumpTCPUtils.h"
#include "puzzle/play/records/ForceSwitchCommand.h"
#include "puzzle/play/records/PuzzleDumpCollector.h"
#include "puzzle/play/records/PuzzleDumpServer.h"
#include "puzzle/play/records/PuzzleRemoteDumper.h"
#include "puzzle/play/records/Records.h"
#include "puzzle/play/records/ReloadGameCommand.h"

using namespace std::chrono_literals;

class PuzzleRemoteDumperTest : public RecordsTest {
 protected:
  static constexpr const char* Roomy = R"(
    moves 6
    colours r g b y
    pieces
      . . . . . .
      . . . . . .
      . . . . . .
      . . . . . .
      . . . . . .
      . . . . . .
  )";

  void SetUp() override {
    RecordsTest::SetUp();
    PuzzleDumperConfig::ServerPort = TcpListener(PuzzleDumperConfig::ServerAddress, 0).Port();
  }
  void TearDown() override {
    PuzzleDumpServer::TestsSaving = false;
    RecordsTest::TearDown();
  }

  /// Runs frames until `reached` returns true. Waits up to 30 s of real time, because threads don't run on game time.
  void AwaitThreads(const std::function<bool()>& reached) {
    auto last = std::chrono::steady_clock::now() + 30s;
    for (; !reached(); Frames()) {
      if (std::chrono::steady_clock::now() > last) throw std::runtime_error("waited in vain:\n" + Board().ToString());
      // Gives the threads of the agent (the program that plays the level) time to answer. On a busy machine, the level
      // would otherwise run many frames before each answer.
      std::this_thread::sleep_for(2ms);
    }
  }

  /// Starts a level that connects to the test. The test then plays the level by sending commands.
  void OpenAsAgent(std::string_view drawn) {
    PuzzleDumperConfig::AutoSimServer = false;
    TcpListener listener(PuzzleDumperConfig::ServerAddress, PuzzleDumperConfig::ServerPort);
    OpenWith(DumpType::REMOTE, drawn);
    level = listener.Accept();
  }
  /// Returns the level's next message, or nullopt if the level has closed the connection.
  std::optional<Puzzle::PuzzleGameMessage> Receive() {
    PackageReceiver receiver;
    auto payload = std::async(std::launch::async, [&] { return receiver.ReceiveOnePackage(*level); });
    try {
      AwaitThreads([&] { return payload.wait_for(0s) == std::future_status::ready; });
    } catch (...) {
      level->Close();
      throw;
    }
    const Bytes* bytes = payload.get();
    return bytes ? std::optional(ParseMessage<Puzzle::PuzzleGameMessage>(*bytes)) : std::nullopt;
  }
  void SendToLevel(Puzzle::ActionType type, const Puzzle::UserAction& swap = {},
                   const Puzzle::PuzzleGameFullInfo& save = {}) {
    Puzzle::ActionCommand command;
    command.set_actiontype(type);
    *command.mutable_action() = swap;
    *command.mutable_loadedgame() = save;
    PackageSender::SendOneTCPPackage(*level, MessageBytes(command));
  }

  void Press(Key key) {
    for (bool down : {true, false}) {
      Keys::Feed(key, down);
      Frames();
    }
  }
  /// Returns how many threads are running for the connection between the level and the program that plays it.
  static int CountDumperThreads() {
    int count = 0;
    for (const auto& task : std::filesystem::directory_iterator("/proc/self/task")) {
      std::string name;
      std::ifstream(task.path() / "comm") >> name;
      count += name == "agent" || name == "dump";
    }
    return count;
  }

  std::unique_ptr<TcpConnection> level;
};

TEST_F(PuzzleRemoteDumperTest, BuiltInAgentContinuesAfterReshuffles) {
  OpenWith(DumpType::REMOTE, Narrow, 3);
  AwaitThreads([] { return Game().IsGameEnd(); });
  EXPECT_TRUE(TakeLogged("[0,0] -> [0,0] 0 -> 0"));
}

// The agent's threads may need several frames to choose a move. If the board is reshuffled in these frames, the move no
// longer fits the board. So this board is large enough to never need a reshuffle.
TEST_F(PuzzleRemoteDumperTest, TheBuiltInAgentReplaysItsRecord) {
  PuzzleDumperConfig::DumpLocalLog = true;
  for (int replayed : {-1, 1}) {
    OpenWith(DumpType::REMOTE, Roomy, 3, replayed);
    AwaitThreads([] { return Game().IsGameEnd(); });
  }
  EXPECT_EQ(Record(1).messages.size(), 7u);
  ExpectSame(Record(1), Record(2));
}

TEST_F(PuzzleRemoteDumperTest, ExternalAgentCanSwapSaveLoadAndRestart) {
  OpenAsAgent(Roomy);
  auto start = Receive().value();
  ASSERT_GT(start.possibleaction_size(), 0);

  SendToLevel(Puzzle::USER_INPUT);
  EXPECT_EQ(Receive()->messagetype(), Puzzle::USER_INPUT_FAIL);
  SendToLevel(Puzzle::SAVE_GAME);
  auto save = Receive().value().fullinfo();
  SendToLevel(Puzzle::USER_INPUT, start.possibleaction(0));
  EXPECT_EQ(Receive()->gameinfo().leftmovestep(), 5);
  SendToLevel(Puzzle::LOAD_GAME, {}, save);
  EXPECT_TRUE(SameMessage(Receive().value(), start));

  RunScript("DumpHelper = { RestartScene = function() Log.Warning('restarts') end }", "test");
  SendToLevel(Puzzle::RESET_GAME);
  AwaitThreads([this] { return TakeLogged("restarts"); });
}

TEST_F(PuzzleRemoteDumperTest, FinishedLevelRefusesMovesAndAlwaysReportsEnd) {
  OpenAsAgent(Narrow);
  auto start = Receive().value();
  Game().Level->EndGame(true);
  EXPECT_EQ(Receive()->messagetype(), Puzzle::GAME_WIN);
  SendToLevel(Puzzle::USER_INPUT, start.possibleaction(0));
  SendToLevel(Puzzle::SAVE_GAME);
  EXPECT_EQ(Receive()->messagetype(), Puzzle::GAME_SAVE);
  EXPECT_FALSE(TakeLogged("OnCommandMove"));

  Game().Level->EndGame(false);
  Open(Narrow);
  EXPECT_EQ(Receive()->messagetype(), Puzzle::GAME_FAIL);
  EXPECT_FALSE(Receive());
}

TEST_F(PuzzleRemoteDumperTest, InvalidAgentMessageClosesConnectionAndLevelContinues) {
  const Bytes nonsense[] = {
      {1, 64, 0, 0, 0, 0, 0, 0}, {0, 0, 0, 0, 1, 0, 0, 0}, DumpTCPUtils::AddLengthHeader({255, 255})};
  for (const Bytes& bytes : nonsense) {
    OpenAsAgent(Narrow);
    Receive();
    level->Write(bytes);
    EXPECT_FALSE(Receive());
    PlayToEnd();
  }
}

TEST_F(PuzzleRemoteDumperTest, WithoutAnAgentTheLevelPlaysOn) {
  PuzzleDumperConfig::AutoSimServer = false;
  OpenWith(DumpType::REMOTE, Narrow);
  EXPECT_TRUE(TakeLogged("refused"));
  SkipOpening();
  PlayToEnd();
}

TEST_F(PuzzleRemoteDumperTest, DebugKeysSaveAndLoadLevel) {
  PuzzleDumpServer::TestsSaving = true;
  const int& loads = CountEvents<ReloadGameCommand>();
  OpenWith(DumpType::REMOTE, Narrow);
  SkipOpening();
  std::string saved = Board().ToString();
  Press(Key::F);
  AwaitThreads([this] { return TakeLogged("GAME_SAVE"); });
  auto move = PotentialPopGroup::GetPotentialSwitch(Board()).value();
  Swap(move.MatchPositionFrom, move.MatchPositionTo);
  ASSERT_NE(Board().ToString(), saved);

  Press(Key::L);
  AwaitThreads([&] { return loads == 1; });
  EXPECT_EQ(Board().ToString(), saved);
  EXPECT_EQ(MovesLeft(), 12);
}

TEST_F(PuzzleRemoteDumperTest, SaveLoadedDuringBlastIsNotChangedByBlast) {
  PuzzleDumperConfig::AutoSimServer = false;
  for (auto [piece, frames] : {std::pair("-", 0), std::pair("-", 10), std::pair("+", 10), std::pair("+", 50)}) {
    StartLevel(std::string(R"(
      targets ClearIce 9
      pieces               layers
        K9 K9 K9 K9 K9 K9  . . . . . .
        )") + piece +
               R"(  K9 r  g  b  y   . . i i i i
        K9 K9 K9 K9 K9 K9  . . . . . .
        K9 K9 K9 K9 K9 -   . . . . . .)");
    Puzzle::ActionCommand load;
    load.set_actiontype(Puzzle::LOAD_GAME);
    *load.mutable_loadedgame() = PuzzleDumpCollector::DumpFullInfo();
    PuzzleRemoteDumper worker(*FindActiveObject("PuzzleDumper")->Get<PuzzleDumper>());

    StartSwap({1, 3}, {1, 3});
    if (frames > 0) Frames(frames);
    worker.OnActionCommand(load);
    Frames(400);
    EXPECT_TRUE(SameMessage(PuzzleDumpCollector::DumpFullInfo(), load.loadedgame())) << piece << frames;
    EXPECT_TRUE(Scene().IsSceneIdle()) << piece << frames;
    worker.Destroy();  // must also work for a worker that was never started
  }
}

TEST_F(PuzzleRemoteDumperTest, WaitingAgentThreadsEndWithSceneAndReleasePort) {
  // The recorded level ends before the first swap, so the record has no swaps. The agent that replays this record below
  // waits for a swap forever. Its threads must end with the level.
  OpenWith(DumpType::LOCAL, Narrow);
  for (int round = 0; round < 2; ++round) {
    OpenWith(DumpType::REMOTE, Narrow, 1, 1);
    SkipOpening();
    AwaitThreads([&] { return CountDumperThreads() == 4; });
    EXPECT_EQ(MovesLeft(), 12);
  }
  OpenWith(DumpType::NONE, Narrow);
  AwaitThreads([&] { return CountDumperThreads() == 0; });
}
