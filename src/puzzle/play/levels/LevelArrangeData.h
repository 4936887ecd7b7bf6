#pragma once
#include "puzzle/play/levels/GameData.h"

/// The catalogue of all levels. It also has settings that tune a level without changing the level's own file.
class LevelArrangeData : public DataAsset {
 public:
  class LevelArrangeItem {
   public:
    /// Returns the placeholder entry that is used if a level doesn't exist.
    PROPERTY static Shared<LevelArrangeItem> InvalidItem();

    /// Loads LevelAsset, if it isn't loaded yet.
    void Init();
    /// Resets all values except HardLevel, Coin and LevelAliasName.
    void Reset();

    std::string LevelName;
    Asset<GameData> LevelAsset;
    int MoveStep = 0;  // below 1: use the number in the level's file
    int HardLevel = 0;
    int Coin = 0;
    int Seed = 0;  // above 0: seeds the random generators, so each play is the same
    std::string bgPath;
    int LevelVersion = 0;
    /// If UseCommonControl is true, players who own fewer boosters than BoostLimit get help (see
    /// DifficultyControler).
    int BoostLimit = 0;
    bool UseCommonControl = false;
    int Difficulty = 0;
    int BoostTipsItemId = 0;
    int StepOffset = 0;
    std::vector<std::string> TargetType;
    std::string LevelAliasName;
  };

  static constexpr const char* DATA_PATH = "Puzzle/Config/LevelArrangeData";
  static constexpr const char* LEVEL_FOLDER = "PuzzleLevels";

  /// Returns null if no level has this name. Main levels take precedence over extra levels.
  LevelArrangeItem* GetGameData(const std::string& levelName);
  bool ContainsGameData(const std::string& levelName);
  /// Searches the main levels only. Sets `index` to -1 if the level isn't one of them.
  bool ContainsGameData(Ref<GameData> gameData, int& index) const;
  std::vector<LevelArrangeItem> GetGameAllDatas() const;
  std::optional<std::string> GetLevelNameByAliasNameInExtra(const std::string& levelAliasName) const;

  std::vector<LevelArrangeItem> Datas;        // main levels; the first is level 1
  std::vector<LevelArrangeItem> ExtraLevels;  // levels without a number, selected by name
};
