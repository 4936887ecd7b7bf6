#pragma once
#include "puzzle/play/levels/LevelData.h"

class MatchDifficultControlData;

/// Helps the player after several failures in a level. Random choices use the seeded generator, so a replay gets the
/// same help.
class DifficultyControler {
 public:
  /// True if the player gets help after this number of failures.
  static bool ReachedControl(const LevelData::DifficultyControler& controler, int failedTime);

  // ---- The colours of the board.
  static LevelData::InitSet GetControlInitSet(const LevelData::InitSet& initSet, const LevelData::DropControl& control,
                                              int failedTime);
  /// Gives random colours the shares in `controlList`. The other colours divide the rest.
  static void ReSetDropProp(std::vector<LevelData::DropProp>& list, const std::vector<float>& controlList);

  // ---- Special pieces that the player can create with one swap on the start board. A list with only None means no
  // help.
  /// Ignores `useCommon` and `limit`: the level's own help is for all players.
  static std::vector<NodeType> GetLevelControlItemTypes(const LevelData::ItemControl& control, bool useCommon,
                                                        int limit);
  static NodeType GetControlItemType(const LevelData::ItemControl& control, int failedTime);
  /// Returns no help if ShouldUseItemControl() is false.
  static std::vector<NodeType> GetCommonControlItemTypes(const LevelData::ItemControl& control, bool useCommon,
                                                         int limit);
  /// True if `useCommon` is set, and the player owns fewer than `limit` boosters and uses none now.
  static bool ShouldUseItemControl(bool useCommon, int limit);
  static std::vector<NodeType> GetControlItemTypes(const MatchDifficultControlData& row);
  static std::vector<NodeType> GetControlItemTypes(const MatchDifficultControlData& row, int count);

  // ---- Planes that aim better. Returns an index into PlaneIDList, or -1 for no help.
  static int GetPlaneDifficultID(const LevelData::PlaneControl& control);
};
