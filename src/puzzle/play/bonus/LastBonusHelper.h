#pragma once
#include "framework/MarlowGameEvent.h"
#include "puzzle/model/NodeType.h"
#include "puzzle/model/board/BlockList.h"

class KeyValueInfoSheet;
class PuzzleBoard;
struct LastBonusDelayConfig;

/// A special piece has popped during the last bonus.
class LastBonusItemPopEvent : public MarlowFramework::MarlowGameEvent {
 public:
  NodeType type = NodeType::None;
};

/// Turns the moves that a won level has left into special pieces, sets them all off and counts coins for them. What it
/// remembers belongs to the running level.
class LastBonusHelper : public Tracked {
 public:
  using GenerateNode = Callback<void(PuzzleBlockInstance*)>;

  static constexpr const char* LASTBONUS_STEP = "FX_Last Bonus_star";
  static constexpr const char* LASTBONUS_APPEAR_LIGHT = "FX_Last Bonus_Glow_01";
  static constexpr const char* LASTBONUS_FLY_COIN = "FX_Last Bonus_tuowei_02";
  static constexpr const char* PLANE_GOLD_BONUS = "PlaneGoldBonus";
  static constexpr const char* BOMB_GOLD_BONUS = "BombGoldBonus";
  static constexpr const char* RAINBOWGOLDBONUS = "RainbowGoldBonus";

  /// On the puzzle clock. It ends the level.
  static Routine DoLastBonus(PuzzleBoard* currentBoard, GenerateNode generateNode);
  /// Ends it with the next frame; the coins that were still to come are estimated. False if it has been skipped before.
  static bool ForceSkip();
  /// Whether a new special piece goes off by itself, because its kind has had its turn.
  static bool CanMergedItemPop(const PuzzleNodeInstance& node);

  struct Rest {
    int Coins = 0;
    int Rockets = 0;
  };
  /// What a skip would still bring. It goes by the odds, for a draw would change the game.
  static Rest EstimateRest();
  static int GetCoinCount(NodeType type);
  static void AddItemCoin(const LastBonusItemPopEvent& e);
  static void PlayLastBonusCoinAnimation(PuzzleBlockInstance* bi);
  PROPERTY static Shared<const KeyValueInfoSheet> KeyValueData();

  static inline LastBonusItemPopEvent sLastBonusItemPopEvent;

 private:
  static LastBonusHelper& OfLevel();
  static Routine LastBonus(PuzzleBoard* board, GenerateNode generateNode);
  static Routine ChangeStepToItem(BlockList blocks, int count, GenerateNode generateNode);
  static void PlayLastBonusFly(PuzzleBlockInstance& bi, const GenerateNode& generateNode);
  static void PlayLastBonusItemAppearEffect(PuzzleBlockInstance& bi);
  static Routine PopItemOnBoard(PuzzleBoard* board);
  static Routine HandlePopTypeDelay(float delay);
  /// Gives the seconds over which it has spread them.
  static float PopSpecifiedTypeItem(PuzzleBoard& board, NodeType type, const LastBonusDelayConfig& config);
  static bool PopAllItemOnBoard(PuzzleBoard& board);
  static Routine WaitSceneIdle();
  static Routine SkipLastBonusWatcher(PuzzleBoard* board, Operation bonus);
  static void Finish();

  static void AddLevelSuccessGoldBonus();
  static void AddGuessCoin();
  void OnItemPop(const LastBonusItemPopEvent& e);
  void FlyCoin(Vector3 from, Vector3 to);
  void CollectCoin(Ref<SceneObject> coin);
  void TakeBackCoins();

  std::vector<NodeType> _popedTypes;
  std::vector<Ref<SceneObject>> _effects;  // coins in flight
  bool _forceStopped = false;
};
