// What a level says about its colours, its generators and the help for those who keep failing.
#pragma once
#include "puzzle/model/nodes/NodeKey.h"
#include "puzzle/play/levels/BlockData.h"
#include "puzzle/play/levels/LevelTarget.h"

namespace LevelData {

/// A kind of piece with its weight in a draw.
struct DropProp {
  NodeKey GenerateKey() const;

  NodeInitProp Prop;
  float ForceWeight = 0;                           // below 0 in a drop set: so many times, in turn with its like
  std::vector<PopableElementConfig> ExtraConfigs;  // layers on the new piece
  bool ShouldHighlight = false;                    // the generator shows it
};

/// The colours of a board. Its cells point to them, and to its drop sets.
struct InitSet : Tracked {
  static inline const NodeInitProp INIT_BLUE_PROP{NodeType::Normal, NodeValue::Blue};
  static inline const NodeInitProp INIT_CYAN_PROP{NodeType::Normal, NodeValue::Cyan};
  static inline const NodeInitProp INIT_GREEN_PROP{NodeType::Normal, NodeValue::Green};
  static inline const NodeInitProp INIT_PURPLE_PROP{NodeType::Normal, NodeValue::Purple};
  static inline const NodeInitProp INIT_RED_PROP{NodeType::Normal, NodeValue::Red};
  static inline const NodeInitProp INIT_YELLOW_PROP{NodeType::Normal, NodeValue::Yellow};
  /// What falls during the last bonus.
  static inline const std::vector<DropProp> sAllNormalNodeList{{INIT_BLUE_PROP, 1},  {INIT_CYAN_PROP, 1},
                                                               {INIT_GREEN_PROP, 1}, {INIT_PURPLE_PROP, 1},
                                                               {INIT_RED_PROP, 1},   {INIT_YELLOW_PROP, 1}};

  /// Appends all six colours.
  void Reset();
  /// Appends the missing colours, without weight.
  void Refresh();
  /// Kinds and weights only.
  InitSet DeepColone() const;

  std::vector<DropProp> List;
};

struct DropCollectProp {
  NodeKey GenerateKey() const;

  NodeInitProp Prop;
  int MinCount = 0;
  int ID = 0;  // sources with different ones take turns
  bool ShouldHighlight = false;
};

enum class DropSetBaseType { Probability, Sequence };
enum class DropSetSubType { Group, Node, DropCollect };

/// An entry of a drop set; its type tells which of the rest counts.
struct DropSetTypeData {
  DropSetSubType Type = DropSetSubType::Group;
  DropProp ProbilityData;
  int GroupID = 0;
  DropCollectProp DropCollectConfig;
};

struct DropSetConfig {
  void SetDropList(const std::vector<DropSetTypeData>& list);

  int Id = 0;
  DropSetBaseType DropType = DropSetBaseType::Probability;
  std::vector<DropSetTypeData> DropList;
};

struct DropSet : Tracked {
  /// -1 is the default one. None when there is no such set.
  const DropSetConfig* GetDropConfig(int index) const;

  std::vector<DropSetConfig> Drops;
  DropSetConfig DefaultDropSet;  // each start makes it anew from the board's colours
};

struct DropLimit {
  NodeInitProp Prop;
  int limit = 0;
};

struct DropLimits {
  std::vector<DropLimit> limits;       // on the board at once
  std::vector<DropLimit> totalLimits;  // in the whole level
};

/// After how many failures in a row a help applies, and then every how many.
struct DifficultyControler {
  bool On = false;
  int FailedTime = 0;
  int CDTime = 0;
};

struct DropControl {
  DifficultyControler Controler;
  std::vector<float> DropControlList;  // shares of 1, for colours picked by chance
};

struct ItemTypeProp {
  NodeType ItemType = NodeType::None;
  float Weight = 0;
};

struct ItemControl {
  DifficultyControler Controler;
  std::vector<ItemTypeProp> ItemControlList;
};

struct PlaneControl {
  DifficultyControler Controler;
  std::vector<int> PlaneIDList;
};

}  // namespace LevelData

// They are values all the same: a level's data hold them, and scripts may set them anew.
template <>
inline constexpr bool engine::describe::Copyable<LevelData::InitSet> = true;
template <>
inline constexpr bool engine::describe::Copyable<LevelData::DropSet> = true;
