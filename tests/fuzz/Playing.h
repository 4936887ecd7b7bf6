#pragma once
#include "content/GameAssetManager.h"
#include "engine/core/objects/Scenes.h"
#include "framework/MarlowEventManager.h"
#include "fuzz/Running.h"
#include "player/UserInfoManager.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/shapes/PotentialPopGroup.h"
#include "puzzle/play/levels/GameLevelManager.h"
#include "puzzle/play/records/ForceSwitchCommand.h"
#include "puzzle/play/run/LevelEvents.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "puzzle/view/PuzzleViews.h"

namespace {  // keeps these classes out of the test program's script bindings

/// Plays one level without showing it, in frames of 0.1 s. The game itself isn't restarted for each input, because
/// starting takes too long.
class PlayedLevel {
 public:
  /// Starts the level with this name. `asset` replaces its own asset.
  explicit PlayedLevel(const std::string& name, Asset<GameData> asset = {}) {
    thread_local RunningGame game("level");  // thread_local: destroyed before all static objects
    PuzzleViews::Headless = true;
    Random::Seed(1);
    auto catalogue = GameAssetManager::Instance()->LoadUnRecycleAsset<LevelArrangeData>(LevelArrangeData::DATA_PATH);
    LevelArrangeData::LevelArrangeItem& entry = *catalogue->GetGameData(name);
    entry.Seed = 1;
    if (asset) entry.LevelAsset = asset;
    GameLevelManager::Instance()->SetLevelFromExtern(name, "", "", "");
    Scenes::Load("PuzzleGame");
    Application::Frame(Step);
    Raise(PuzzleGameMainEvent::CreateEvent(GameEventType::GAME_START_OVER));
  }
  ~PlayedLevel() {
    GameMain::Instance()->LeaveScene();
    Application::Frame(Step);
  }

  static void Raise(const auto& event) { MarlowFramework::MarlowEventManager::instance()->Raise(event); }

  /// Runs this many frames, and makes a move whenever the player could. A board that never stops moving is a poor
  /// level, but not an error.
  void Play(int frames) {
    PuzzleGameMain& game = *PuzzleGameMain::Instance();
    PuzzleSceneInstance& scene = *PuzzleGameMain::PuzzleScene();
    for (; frames > 0 && !scene.Boards().empty() && game.State() != GameState::GameOver; --frames) {
      Application::Frame(Step);
      if (!PuzzleGameMain::CanPlayerClick() || !scene.IsSceneIdle()) continue;
      PuzzleBoard& board = *scene.CurrentBoard();
      if (auto move = PotentialPopGroup::GetPotentialSwitch(board))
        Raise(
            ForceSwitchCommand(board.CoordToIndex(move->MatchPositionFrom), board.CoordToIndex(move->MatchPositionTo)));
    }
  }

 private:
  static constexpr double Step = 0.1;
};

}  // namespace
