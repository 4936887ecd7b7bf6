#pragma once
#include "framework/MarlowGameEvent.h"
#include "puzzle/model/NodeType.h"
#include "puzzle/model/board/BlockList.h"

class KeyValueInfoSheet;
class PuzzleBoard;
struct LastBonusDelayConfig;

/// Sent when a special piece pops during the bonus round after a win (see LastBonusHelper).
class LastBonusItemPopEvent : public MarlowFramework::MarlowGameEvent {
 public:
  NodeType type = NodeType::None;
};

/// The bonus round after a win (the "last bonus"): turns the remaining moves into special pieces, pops all special
/// pieces, and pays coins for them. The running level owns the instance that holds the state.
class LastBonusHelper : public Tracked {
 public:
  using GenerateNode = Callback<void(PuzzleBlockInstance*)>;

  static constexpr const char* LASTBONUS_STEP = "FX_Last Bonus_star";
  static constexpr const char* LASTBONUS_APPEAR_LIGHT = "FX_Last Bonus_Glow_01";
  static constexpr const char* LASTBONUS_FLY_COIN = "FX_Last Bonus_tuowei_02";
  static constexpr const char* PLANE_GOLD_BONUS = "PlaneGoldBonus";
  static constexpr const char* BOMB_GOLD_BONUS = "BombGoldBonus";
  static constexpr const char* RAINBOWGOLDBONUS = "RainbowGoldBonus";

  /// Runs the bonus round with the level's clock (PuzzleTimer), and then ends the level.
  static Routine DoLastBonus(PuzzleBoard* currentBoard, GenerateNode generateNode);
  /// Ends the bonus round in the next frame. The player gets an estimate of the coins that were still to come. Returns
  /// false if the bonus round has already been skipped or no level is running.
  static bool ForceSkip();
  /// True if a special piece that was just created must pop by itself, because the other pieces of its kind have
  /// already popped.
  static bool CanMergedItemPop(const PuzzleNodeInstance& node);

  struct RemainingBonus {
    int Coins = 0;
    int Rockets = 0;
  };
  /// Estimates the coins and rockets that the player would get in the rest of the bonus round. Uses averages, because
  /// drawing random numbers would change how the level continues.
  static RemainingBonus EstimateRemainingReward();
  static int GetCoinCount(NodeType type);
  static void AddItemCoin(const LastBonusItemPopEvent& e);
  static void PlayLastBonusCoinAnimation(PuzzleBlockInstance* bi);
  PROPERTY static Shared<const KeyValueInfoSheet> KeyValueData();

  static inline LastBonusItemPopEvent sLastBonusItemPopEvent;

 private:
  static LastBonusHelper& OfLevel();
  static Routine LastBonus(PuzzleBoard* board, GenerateNode generateNode);
  static Routine ChangeStepToItem(BlockList blocks, int count, GenerateNode generateNode);
  /// Plays the effect and replaces the piece in the cell with a special piece.
  static void PlayLastBonusFly(PuzzleBlockInstance& bi, const GenerateNode& generateNode);
  static void PlayLastBonusItemAppearEffect(PuzzleBlockInstance& bi);
  static Routine PopItemOnBoard(PuzzleBoard* board);
  /// Waits for `delay` seconds; if `delay` is negative, until the board is idle.
  static Routine HandlePopTypeDelay(float delay);
  /// Pops all pieces of this type, one after another. Returns how many seconds that takes.
  static float PopSpecifiedTypeItem(PuzzleBoard& board, NodeType type, const LastBonusDelayConfig& config);
  static bool PopAllItemOnBoard(PuzzleBoard& board);
  static Routine WaitSceneIdle();
  static Routine SkipLastBonusWatcher(PuzzleBoard* board, Awaitable bonus);
  static void Finish();

  static void AddLevelSuccessGoldBonus();
  /// Adds the coins of one random special piece. Used if the player skips the bonus round.
  static void AddGuessCoin();
  void OnItemPop(const LastBonusItemPopEvent& e);
  void FlyCoin(Vector3 from, Vector3 to);
  void RemoveArrivedCoin(Ref<SceneObject> coin);
  void RemoveFlyingCoins();

  std::vector<NodeType> _popedTypes;
  std::vector<Ref<SceneObject>> _effects;  // coins in flight
  bool _forceStopped = false;
};
