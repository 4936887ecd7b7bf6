#pragma once
#include "puzzle/play/levels/GameData.h"
#include "puzzle/play/levels/LevelArrangeData.h"
#include "puzzle/play/run/GameMain.h"

/// The level that is being played: its entry, its asset, its moves and its result.
class PuzzleGameLevel : public Tracked {
 public:
  void InitCurrentLevel();
  /// The player's own level, whatever is chosen.
  void InitFixedCurrentLevel();
  void SetData();

  /// None when the level does not exist.
  PROPERTY Ref<GameData> Data() const { return _data; }
  PROPERTY int GameScore() const { return gameScore; }
  PROPERTY bool TrueForWin() const { return mTrueForWin; }

  /// Spends so many moves; a negative number adds them.
  void AddLimitCounter(GameMain::LimitType type, int value, bool isLastBonus = false);
  void SetLimitCounter(int value);
  int GetLimitCounter() const;
  bool ReachLimit() const;

  void EndGame(bool win);
  void AddScore(int points);
  /// Scores one move's share of the end score.
  int GetStepEndScore(int moves);

  Shared<LevelArrangeData::LevelArrangeItem> LevelRawData;
  int LeftStep = 0;
  int PlayerRoundCounter = 0;
  std::string CommonPreset;  // the help that was placed, as reports name it
  std::string LevelPreset;

 private:
  Asset<GameData> _data;
  int gameScore = 0;
  int endScore = 0;
  bool mTrueForWin = false;
};
