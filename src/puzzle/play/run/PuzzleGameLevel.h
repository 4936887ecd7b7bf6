#pragma once
#include "puzzle/play/levels/GameData.h"
#include "puzzle/play/levels/LevelArrangeData.h"
#include "puzzle/play/run/GameMain.h"

/// The level that is being played: its entry in the level catalogue, its data, the remaining moves and the result.
class PuzzleGameLevel : public Tracked {
 public:
  void InitCurrentLevel();
  /// Loads the player's own level, even if another level is selected.
  void InitFixedCurrentLevel();
  void SetData();

  /// Returns null if the level doesn't exist or can't be played.
  PROPERTY Ref<GameData> Data() const { return _data; }
  PROPERTY int GameScore() const { return gameScore; }
  /// True if the level was won.
  PROPERTY bool TrueForWin() const { return mTrueForWin; }

  /// Subtracts `value` from the remaining moves. A negative value adds moves.
  void AddLimitCounter(GameMain::LimitType type, int value, bool isLastBonus = false);
  /// Sets the number of moves that are left.
  void SetLimitCounter(int value);
  /// Returns the number of moves that are left.
  int GetLimitCounter() const;
  bool ReachLimit() const;

  void EndGame(bool win);
  void AddScore(int points);
  /// `endScore` is added to the score in several parts. Adds the next part and returns it. `moves` is the number of
  /// parts that are left.
  int GetStepEndScore(int moves);

  Shared<LevelArrangeData::LevelArrangeItem> LevelRawData;
  int LeftStep = 0;
  int PlayerRoundCounter = 0;
  /// For analytics reports: the special pieces that were placed to help the player. CommonPreset lists those from the
  /// settings for all levels, LevelPreset those from the level's own settings. "0" means none.
  std::string CommonPreset;
  std::string LevelPreset;

 private:
  Asset<GameData> _data;
  int gameScore = 0;
  int endScore = 0;
  bool mTrueForWin = false;
};
