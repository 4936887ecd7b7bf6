#pragma once
#include "engine/Engine.h"
#include "framework/MarlowEventManager.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/play/run/PuzzleGameMain.h"

/// Plays levels in the game's own scene and with its settings, on silent views. Levels are drawn as
/// assets/Sources/levels/README.md tells; `moves` and `targets` may be left out. The lower left cell of a drawing is
/// (1, 1), inside the ring of holes.
class LevelTest : public EngineTest {
 protected:
  void SetUp() override;
  void TearDown() override;

  /// Until the player may move.
  void Play(std::string_view drawn, int seed = 1);
  /// Only until the boards are built.
  void Open(std::string_view drawn, int seed = 1);
  /// The same, with holes in place of the generators.
  void OpenWithoutRefill(std::string_view drawn);
  /// Makes it the next level. What no drawing can say is changed in the answer, before Enter.
  Ref<GameData> Choose(std::string_view drawn, int seed = 1);
  /// Loads the scene with the level that is chosen; a new player's first, if none is.
  void Enter();
  void SkipOpening();
  void Leave();

  /// Orders the swap, and lets no time pass. The same cell twice sets off its special piece.
  void StartSwap(FastVector2Int from, FastVector2Int to);
  /// The same, until all is at rest again.
  void Swap(FastVector2Int from, FastVector2Int to);
  /// Until the board waits for the player, or the level has ended.
  void Settle();
  /// Takes the first possible move again and again. Whether the level was won.
  bool PlayToEnd();
  /// Fails the test after two minutes of game time.
  void Await(const std::function<bool()>& reached);

  static PuzzleGameMain& Game() { return *PuzzleGameMain::Instance(); }
  static PuzzleSceneInstance& Scene() { return *PuzzleGameMain::PuzzleScene(); }
  static PuzzleBoard& Board() { return *Scene().CurrentBoard(); }
  static PuzzleBlockInstance& Cell(int x, int y) { return *Board().GetBlock(x, y); }
  static PuzzleNodeInstance* Node(int x, int y) { return Cell(x, y).StayingNode; }
  static int MovesLeft() { return Game().Level->LeftStep; }

  /// Counts the events of this class from now on.
  template <class Event>
  const int& Count() {
    auto count = std::make_shared<int>();
    Hear<Event>([count](const Event&) { ++*count; });
    return *count;
  }
  /// Until the test ends.
  template <class Event>
  void Hear(Callback<void(const Event&)> listener) {
    MarlowFramework::MarlowEventManager::instance()->AddListener(listener);
    _farewells.push_back([listener] { MarlowFramework::MarlowEventManager::instance()->RemoveListener(listener); });
  }

 private:
  std::vector<std::function<void()>> _farewells;
};
