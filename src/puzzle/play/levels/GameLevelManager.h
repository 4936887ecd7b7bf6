#pragma once
#include "framework/SimpleSingleton.h"
#include "puzzle/play/levels/LevelArrangeData.h"

/// Selects the level that is played next, and remembers where it was started from. The selection is not saved.
class GameLevelManager : public SimpleSingleton<GameLevelManager> {
 public:
  /// Entry of the level catalogue. Holding an entry keeps the whole catalogue loaded.
  using Entry = Shared<LevelArrangeData::LevelArrangeItem>;

  // ---- Numbered levels: the main line of the game.
  /// Returns the number of the level that is played next, or 0 if that level was selected by name.
  PROPERTY static int CurrentLevel();
  /// Returns the player's own level: the next one in the main line, even if another level is selected.
  PROPERTY static int FixedCurrentLevel();
  PROPERTY static int LevelCount();
  /// True if the player has not won all numbered levels yet. Ignores a level that was selected by name.
  PROPERTY static bool HasUnwonLevel();
  static bool SetFixedCurrentLevel(int level, bool save);
  /// Raises the player's level after a win, and uploads the save. But if the won level was selected by name or forced
  /// for a test, this only clears the selection. Pass false for `save` if the caller saves the player's data itself.
  static void IncreaseLevel(bool save);

  // ---- Catalogue entries. LoadX() returns InvalidItem() if the level doesn't exist.
  Entry LoadCurrentLevel();
  Entry LoadLevel(int levelId);
  Entry LoadLevel(const std::string& levelName);
  /// Returns the level's entry in the catalogue without loading the level, or null if there is no such level. -1 is the
  /// current level, 0 the level selected by name.
  Entry GetLevelArrangeItem(int level = -1);
  int GetLevelHard(int level = -1);
  int GetLevelBoostTipsItemId(int level = -1);
  /// Returns the name of the level that LoadCurrentLevel() has loaded last. `reset` also clears the name.
  static std::string GetCurrentLevelString(bool reset = false);
  static bool IsLevelExist(const std::string& levelName);
  static bool IsLevelExist(const std::vector<std::string>& levelNames);

  // ---- Levels selected by name.
  void SetLevelFromExtern(const std::string& name, const std::string& levelTitle, const std::string& levelFromActivity,
                          const std::string& levelFromScene);
  /// Forgets the level that SetLevelFromExtern() has selected. Does nothing if the player retries the level.
  static void ResetHiddenParam(bool retry);
  /// Returns the scene to return to after the level. `isLeave` also clears it, as LeaveLevelClearScene() does.
  static std::string GetLevelFromScene(bool isLeave);
  /// Clears no scene, only the settings of the level that was selected by name.
  static void LeaveLevelClearScene();
  /// Returns the ID of the live event from which the level was started, or an empty text.
  static std::string GetLevelFromActivity();
  static std::string GetSpecialLevelTitle();
  static bool IsUsingLevelFromExtra();
  static bool IsLevelFromExtraScene();
  static bool IsLevelFromActivity();
  static bool IsUsingSpecialLevelTitle();
  /// Returns the kind of level for analytics reports, for example "normal" for the main line.
  static std::string GetLevelType();

  static inline int ForceTestLevel = -1;
  static inline bool UseForceTestLevel = false;
  static inline bool IsHiddenLevel = false;
  static inline bool UseLevelString = false;
  static inline std::string DefinedInGameMainLevelString;
  static inline std::string ExtraLevel;
  static inline std::string ExtraLevelFromScene;  // the scene to return to after the level
  static inline std::string LevelFromActivity;
  static inline std::string SpecialLevelTitle;
  static inline bool HasUpdated = false;  // set when a content update was found
  static inline std::string CurrentLevelString;
};
