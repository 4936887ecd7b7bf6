#pragma once
#include "puzzle/play/levels/LevelData.h"

class MatchDifficultControlData;

/// Help for players who keep failing a level. All draws are seeded, so a level replays with the same help.
class DifficultyControler {
 public:
  static bool ReachedControl(const LevelData::DifficultyControler& controler, int failedTime);

  // ---- The colours of the board.
  static LevelData::InitSet GetControlInitSet(const LevelData::InitSet& initSet, const LevelData::DropControl& control,
                                              int failedTime);
  static void ReSetDropProp(std::vector<LevelData::DropProp>& list, const std::vector<float>& controlList);

  // ---- Special pieces that are one swap away on the start board. A list that holds only None means no help.
  static std::vector<NodeType> GetLevelControlItemTypes(const LevelData::ItemControl& control, bool useCommon,
                                                        int limit);
  static NodeType GetControlItemType(const LevelData::ItemControl& control, int failedTime);
  static std::vector<NodeType> GetCommonControlItemTypes(const LevelData::ItemControl& control, bool useCommon,
                                                         int limit);
  static bool ShouldUseItemControl(bool useCommon, int limit);
  static std::vector<NodeType> GetControlItemTypes(const MatchDifficultControlData& row);
  static std::vector<NodeType> GetControlItemTypes(const MatchDifficultControlData& row, int count);

  // ---- How well planes aim: a place in the level's list, or -1.
  static int GetPlaneDifficultID(const LevelData::PlaneControl& control);
};
