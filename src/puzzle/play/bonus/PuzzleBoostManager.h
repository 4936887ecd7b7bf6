#pragma once
#include "puzzle/model/nodes/NodeKey.h"

/// Places the boosts that were chosen before a level, and those that live events give. The first move pays for them.
class PuzzleBoostManager : public Tracked {
 public:
  enum class BoostType { ReplaceWithItem, DoublePlane };
  enum class BoostItemType { Cross, H, V, HORV, Area, All };

  /// A special piece that is to be placed.
  struct ChangeNodeKey {
    NodeKey key;
    int source = -1;  // the booster that brings it; -1 costs nothing
  };

  void PrepareBoost(Callback<void()> endAction);
  /// In place of plain pieces, one after another; those that find no cell are dropped. On the puzzle clock.
  Routine ReplaceNormalNodeWithItem(std::vector<ChangeNodeKey> keys, Callback<void()> endAction);
  static std::vector<NodeKey> GetNodeKeyList(const std::vector<BoostItemType>& types);
  /// How often each of the live events' boosts applies, until the next call.
  static void PrepareEventBoost(const std::vector<int>& counts);
  static bool HaveEventBoost();

  // By booster slot.
  static inline const std::vector<int> sBoostValues{1, 2, 4};
  static inline const std::vector<int> BoostIds{60005, 60004, 60010};

  // For the next level, which takes them.
  static inline int sBoost = 0;  // a sum of sBoostValues
  static inline int sPlusMoveStep = 0;
  /// Adds moves that wait for the next level even if the game ends before it.
  static void KeepMoves(int count);
  /// Those of that player, or of who plays here.
  static void RecallMoves(const std::string& player = "");
  /// With the first move they are the running level's. Who leaves before it has them for the next one.
  static void SpendMoves();
  static void TakeBackMoves();

  bool IsDoublePlane = false;

 private:
  Routine StartBoost(Callback<void()> endAction);
  void GenerateBoostNode(std::vector<ChangeNodeKey>& keys);
  void GenerateBoostNode(int slot, std::vector<ChangeNodeKey>& keys, bool isEvent);
  void NoteUsedBoosts();
  static void AddPlusMoves(Callback<void()> endAction);

  static inline std::vector<int> _eventBoost;
  static inline int _lentMoves = 0;  // to a level without a first move

  OrderedSet<int> _doUsedBoost;
};
