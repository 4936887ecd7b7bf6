#pragma once
#include "puzzle/play/levels/GameData.h"

/// The catalogue of all levels, with what is tuned without touching a level itself.
class LevelArrangeData : public DataAsset {
 public:
  class LevelArrangeItem {
   public:
    /// Stands for a level that does not exist.
    PROPERTY static Shared<LevelArrangeItem> InvalidItem();

    /// Loads the level, if it is not there yet.
    void Init();
    void Reset();

    std::string LevelName;
    Asset<GameData> LevelAsset;
    int MoveStep = 0;  // below 1: the level's own
    int HardLevel = 0;
    int Coin = 0;
    int Seed = 0;  // above 0: it plays the same every time
    std::string bgPath;
    int LevelVersion = 0;
    int BoostLimit = 0;  // a player with fewer boosters may get the common help
    bool UseCommonControl = false;
    int Difficulty = 0;
    int BoostTipsItemId = 0;
    int StepOffset = 0;
    std::vector<std::string> TargetType;
    std::string LevelAliasName;
  };

  static constexpr const char* DATA_PATH = "Puzzle/Config/LevelArrangeData";
  static constexpr const char* LEVEL_FOLDER = "PuzzleLevels";

  /// Main levels go before extra ones.
  LevelArrangeItem* GetGameData(const std::string& levelName);
  bool ContainsGameData(const std::string& levelName);
  /// Among the main levels; the index is -1 when it is none of them.
  bool ContainsGameData(Ref<GameData> gameData, int& index) const;
  std::vector<LevelArrangeItem> GetGameAllDatas() const;
  std::optional<std::string> GetLevelNameByAliasNameInExtra(const std::string& levelAliasName) const;

  std::vector<LevelArrangeItem> Datas;        // level 1 first
  std::vector<LevelArrangeItem> ExtraLevels;  // played by name only
};
