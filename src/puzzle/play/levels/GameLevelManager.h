#pragma once
#include "framework/SimpleSingleton.h"
#include "puzzle/play/levels/LevelArrangeData.h"

/// Which level is played next, and where it came from. Nothing of it is saved.
class GameLevelManager : public SimpleSingleton<GameLevelManager> {
 public:
  /// Who holds an entry keeps the catalogue alive.
  using Entry = Shared<LevelArrangeData::LevelArrangeItem>;

  // ---- The main line.
  /// 0 while a level is chosen by name.
  PROPERTY static int CurrentLevel();
  /// The player's own, whatever is chosen.
  PROPERTY static int FixedCurrentLevel();
  PROPERTY static int LevelCount();
  /// One of the main line that he has not won, also while another is chosen by name.
  PROPERTY static bool HasNewLevel();
  static bool SetFixedCurrentLevel(int level, bool save);
  /// After a win. A level that was forced or chosen by name does not count. Who has more to book saves and uploads it
  /// all himself.
  static void IncreaseLevel(bool save);

  // ---- Entries. Those that load give the invalid one for a level that does not exist.
  Entry LoadCurrentLevel();
  Entry LoadLevel(int levelId);
  Entry LoadLevel(const std::string& levelName);
  /// Without loading the level, or none. -1 is the current level, 0 the one chosen by name.
  Entry GetLevelArrangeItem(int level = -1);
  int GetLevelHard(int level = -1);
  int GetLevelBoostTipsItemId(int level = -1);
  static std::string GetCurrentLevelString(bool reset = false);
  static bool IsLevelExist(const std::string& levelName);
  static bool IsLevelExist(const std::vector<std::string>& levelNames);

  // ---- Levels chosen by name.
  void SetLevelFromExtern(const std::string& name, const std::string& levelTitle, const std::string& levelFromActivity,
                          const std::string& levelFromScene);
  /// Forgets the name, unless the player tries again.
  static void ResetHiddenParam(bool retry);
  static std::string GetLevelFromScene(bool isLeave);
  static void LeaveLevelClearScene();
  static std::string GetLevelFromActivity();
  static std::string GetSpecialLevelTitle();
  static bool IsUsingLevelFromExtra();
  static bool IsLevelFromExtraScene();
  static bool IsLevelFromActivity();
  static bool IsUsingSpecialLevelTitle();
  /// As reports name it.
  static std::string GetLevelType();

  static inline int ForceTestLevel = -1;
  static inline bool UseForceTestLevel = false;
  static inline bool IsHiddenLevel = false;
  static inline bool UseLevelString = false;
  static inline std::string DefinedInGameMainLevelString;
  static inline std::string ExtraLevel;
  static inline std::string ExtraLevelFromScene;  // where the game returns to
  static inline std::string LevelFromActivity;
  static inline std::string SpecialLevelTitle;
  static inline bool HasUpdated = false;  // a content update has come
  static inline std::string CurrentLevelString;
};
