#pragma once
#include "framework/SimpleSingleton.h"

class PuzzleBlockInstance;

/// The flags that tutorials set and others ask, and the cells that the player may touch. Nothing of it is saved, and
/// nothing ends with a level: the scripts clear what they have set.
class TutorialBlackBoard : public SimpleSingleton<TutorialBlackBoard> {
 public:
  static void SetFlag(const std::string& flag);
  static void ResetFlag(const std::string& flag);
  static bool HasFlag(std::string_view flag);
  void SetFlagAction(const std::string& flag, bool isReset);
  /// Locks the boosters and tools that a player of this level has not reached, and frees the others.
  void FetchServerDataReSetFlag(int level);
  /// The level that frees the booster or tool under this flag; 0 for any other flag.
  static int EnableLevelOf(std::string_view flag);

  /// In place of the earlier ones. No cells means no limit.
  static void AddLimitedBlocks(const std::vector<int>& indices);
  static void ClearLimitedBlocks();
  static bool IsBlockCanClick(PuzzleBlockInstance* block);

 private:
  std::vector<std::string> _currentFlags;
  std::vector<int> _limitedBlocks;
};
