// Parts of a level's data: colours, generators, and the help after several failures.
#pragma once
#include "puzzle/model/nodes/NodeKey.h"
#include "puzzle/play/levels/BlockData.h"
#include "puzzle/play/levels/LevelTarget.h"

namespace LevelData {

/// A kind of piece, with its weight in a random choice.
struct DropProp {
  NodeKey GenerateKey() const;

  NodeInitProp Prop;
  /// Weight in a random choice. In a drop set, entries with a negative weight come first: -n means that n of these
  /// pieces are created, alternating with the other negative entries. After that, the choice is random.
  float ForceWeight = 0;
  std::vector<PopableElementConfig> ExtraConfigs;  // layers on the new piece
  bool ShouldHighlight = false;                    // true: the cell that creates pieces shows a picture of this kind
};

/// The colours of a board. The cells of the board keep a pointer to this object.
struct InitSet : Tracked {
  static inline const NodeInitProp INIT_BLUE_PROP{NodeType::Normal, NodeValue::Blue};
  static inline const NodeInitProp INIT_CYAN_PROP{NodeType::Normal, NodeValue::Cyan};
  static inline const NodeInitProp INIT_GREEN_PROP{NodeType::Normal, NodeValue::Green};
  static inline const NodeInitProp INIT_PURPLE_PROP{NodeType::Normal, NodeValue::Purple};
  static inline const NodeInitProp INIT_RED_PROP{NodeType::Normal, NodeValue::Red};
  static inline const NodeInitProp INIT_YELLOW_PROP{NodeType::Normal, NodeValue::Yellow};
  /// The colours that fall during the bonus round after a win (see LastBonusHelper).
  static inline const std::vector<DropProp> sAllNormalNodeList{{INIT_BLUE_PROP, 1},  {INIT_CYAN_PROP, 1},
                                                               {INIT_GREEN_PROP, 1}, {INIT_PURPLE_PROP, 1},
                                                               {INIT_RED_PROP, 1},   {INIT_YELLOW_PROP, 1}};

  /// Appends all six colours.
  void Reset();
  /// Appends the missing colours with weight 0.
  void Refresh();
  /// Copies only the kind and the weight of each entry.
  InitSet DeepColone() const;

  std::vector<DropProp> List;
};

struct DropCollectProp {
  NodeKey GenerateKey() const;

  NodeInitProp Prop;
  int MinCount = 0;
  int ID = 0;  // generators alternate between collectibles with different IDs
  bool ShouldHighlight = false;
};

enum class DropSetBaseType { Probability, Sequence };
enum class DropSetSubType { Group, Node, DropCollect };

/// An entry of a drop set: a kind of piece, a collectible or another drop set. `Type` tells which of the other fields
/// is used.
struct DropSetTypeData {
  DropSetSubType Type = DropSetSubType::Group;
  DropProp ProbilityData;
  int GroupID = 0;
  DropCollectProp DropCollectConfig;
};

/// A drop set: the pieces that a generator or a surprise box creates, and the rule by which it chooses among them.
struct DropSetConfig {
  void SetDropList(const std::vector<DropSetTypeData>& list);

  int Id = 0;
  DropSetBaseType DropType = DropSetBaseType::Probability;
  std::vector<DropSetTypeData> DropList;
};

struct DropSet : Tracked {
  /// Returns null if there is no drop set with this id. -1 returns the default drop set.
  const DropSetConfig* GetDropConfig(int id) const;

  std::vector<DropSetConfig> Drops;
  DropSetConfig DefaultDropSet;  // rebuilt from the board's colours at each start
};

struct DropLimit {
  NodeInitProp Prop;
  int limit = 0;
};

struct DropLimits {
  std::vector<DropLimit> limits;       // maximum number of each kind on the board at the same time
  std::vector<DropLimit> totalLimits;  // maximum number of each kind in the whole level
};

/// When a player gets help: after FailedTime failures in a row, and then again after every CDTime further ones.
struct DifficultyControler {
  bool On = false;
  int FailedTime = 0;
  int CDTime = 0;
};

struct DropControl {
  DifficultyControler Controler;
  /// The probabilities (0 to 1) of some colours, which are chosen at random. The other colours share the rest.
  std::vector<float> DropControlList;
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

// These two types are copyable, although they derive from Tracked: each level contains its own copies, and scripts may
// assign them.
template <>
inline constexpr bool engine::describe::Copyable<LevelData::InitSet> = true;
template <>
inline constexpr bool engine::describe::Copyable<LevelData::DropSet> = true;
