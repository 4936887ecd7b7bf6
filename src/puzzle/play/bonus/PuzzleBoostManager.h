#pragma once
#include "puzzle/model/nodes/NodeKey.h"

/// Places the boosters that the player has chosen before a level, and the boosters from live events. The player pays
/// for the chosen boosters when they make the first move.
class PuzzleBoostManager : public Tracked {
 public:
  enum class BoostType { ReplaceWithItem, DoublePlane };
  enum class BoostItemType { Cross, H, V, HORV, Area, All };

  /// A special piece that will be placed on the board.
  struct ChangeNodeKey {
    NodeKey key;
    int source = -1;  // item id of the booster that the player pays with; -1: free
  };

  /// Applies the boosters and extra moves to the running level, and then calls `endAction`.
  void PrepareBoost(Callback<void()> endAction);
  /// Replaces random normal pieces with special ones, one after another. If there are too few normal pieces, the
  /// remaining special pieces are not placed. Uses the level's clock (PuzzleTimer).
  Routine ReplaceNormalNodeWithItem(std::vector<ChangeNodeKey> keys, Callback<void()> endAction);
  static std::vector<NodeKey> GetNodeKeyList(const std::vector<BoostItemType>& types);
  /// Sets how often each booster from live events is applied. The values stay valid until the next call.
  static void PrepareEventBoost(const std::vector<int>& counts);
  static bool HaveEventBoost();

  // Both lists are indexed by the booster slot.
  static inline const std::vector<int> sBoostValues{1, 2, 4};
  static inline const std::vector<int> BoostIds{60005, 60004, 60010};

  // Boosters and extra moves for the next level. They are reset when that level uses them.
  static inline int sBoost = 0;  // sum of the sBoostValues of the chosen boosters
  static inline int sPlusMoveStep = 0;
  /// Adds extra moves for the next level. They are stored, so they survive a restart of the game.
  static void AddExtraMovesForNextLevel(int count);
  /// Loads the stored extra moves of this player. An empty name means the current player.
  static void LoadExtraMoves(const std::string& player = "");
  /// UseUpExtraMoves() is called at the first move of a level. The player has then used the extra moves of this level.
  /// ReturnUnusedExtraMoves() is called at the end of a level. If the player made no move, the next level gets the
  /// extra moves.
  static void UseUpExtraMoves();
  static void ReturnUnusedExtraMoves();

  bool IsDoublePlane = false;

 private:
  Routine StartBoost(Callback<void()> endAction);
  void GenerateBoostNode(std::vector<ChangeNodeKey>& keys);
  void GenerateBoostNode(int slot, std::vector<ChangeNodeKey>& keys, bool isEvent);
  void RecordUsedBoosts();
  static void ApplyExtraMoves(Callback<void()> endAction);

  static inline std::vector<int> _eventBoost;
  static inline int _grantedMoves = 0;  // extra moves that the running level got; 0 after its first move

  OrderedSet<int> _doUsedBoost;
};
