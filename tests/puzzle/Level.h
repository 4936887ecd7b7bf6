#pragma once
#include "engine/Engine.h"
#include "framework/MarlowEventManager.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/play/run/PuzzleGameMain.h"

/// Base of tests that play a level, in the game's own scene and with its settings, but with headless views.
/// `drawn` is a level in the text format that assets/Sources/levels/README.md describes; `moves` and `targets` may be
/// left out here. The lower left cell of the text is (1, 1), because a ring of holes is added around the board.
class LevelTest : public EngineTest {
 protected:
  void SetUp() override;
  void TearDown() override;

  /// Starts a level and waits until the player may move.
  void StartLevel(std::string_view drawn, int seed = 1);
  /// Starts a level and returns as soon as its boards are built.
  void Open(std::string_view drawn, int seed = 1);
  /// Starts a level with holes in place of its generators, so that no new pieces fall in. Returns as soon as the boards
  /// are built.
  void OpenWithoutRefill(std::string_view drawn);
  /// Makes this the next level, without starting it. Returns its data, so that the test can change what the text format
  /// doesn't support. Then call Enter().
  Ref<GameData> PrepareLevel(std::string_view drawn, int seed = 1);
  /// Loads the puzzle scene with the level from PrepareLevel(), or with a new player's first level if none was chosen.
  void Enter();
  void SkipOpening();
  void Leave();

  /// Starts a swap and returns immediately. If both cells are the same, this sets off the special piece on that cell.
  void StartSwap(FastVector2Int from, FastVector2Int to);
  /// Swaps two pieces and waits until the board is idle again.
  void Swap(FastVector2Int from, FastVector2Int to);
  /// Waits until the board is idle and the player may move, or until the level has ended.
  void WaitUntilIdle();
  /// Makes the first possible move again and again until the level ends. Returns true if the level was won.
  bool PlayToEnd();
  /// Runs frames until `reached` returns true. Fails the test after two minutes of game time.
  void Await(const std::function<bool()>& reached);

  static PuzzleGameMain& Game() { return *PuzzleGameMain::Instance(); }
  static PuzzleSceneInstance& Scene() { return *PuzzleGameMain::PuzzleScene(); }
  static PuzzleBoard& Board() { return *Scene().CurrentBoard(); }
  static PuzzleBlockInstance& Cell(int x, int y) { return *Board().GetBlock(x, y); }
  static PuzzleNodeInstance* Node(int x, int y) { return Cell(x, y).StayingNode; }
  static int MovesLeft() { return Game().Level->LeftStep; }

  /// Returns a counter of the events of this class that are raised from now on.
  template <class Event>
  const int& CountEvents() {
    auto count = std::make_shared<int>();
    ListenFor<Event>([count](const Event&) { ++*count; });
    return *count;
  }
  /// Adds an event listener, and removes it when the test ends.
  template <class Event>
  void ListenFor(Callback<void(const Event&)> listener) {
    MarlowFramework::MarlowEventManager::instance()->AddListener(listener);
    _farewells.push_back([listener] { MarlowFramework::MarlowEventManager::instance()->RemoveListener(listener); });
  }

 private:
  std::vector<std::function<void()>> _farewells;
};
