#pragma once
#include "puzzle/model/NodeType.h"

class PuzzleNodeInstance;
class PuzzlePoppingMethod;

/// Counts what happens during a level.
class PuzzleGameStatistics : public Tracked {
 public:
  struct TurnInfo {
    void Reset();

    bool CollectionGenerated = false;
    std::vector<PuzzleNodeInstance*> NodePoppedLastTurn;
  };

  struct FrameInfo {
    void Reset() { AllBlocksIdle = true; }

    bool AllBlocksIdle = true;
  };

  struct PuzzleInfo {
    /// Does nothing. ResetTurn() and ResetCheckTurnInfo() reset the counters.
    void Reset();
    /// Resets the counters of a turn and increases CheckTurn.
    void ResetTurn();
    void ResetCheckTurnInfo();
    bool HaveUseBattleItemThisTurn() const;

    // Counters of the current turn.
    int NormalPopGroupCount = 0;
    int RocketPopGroupCount = 0;
    int AreaPopGroupCount = 0;
    int TotalHammerThisTurn = 0;
    int TotalSuperHammerThisTurn = 0;
    int TotalGloveThisTurn = 0;
    int TotalCrossTargetThisTurn = 0;
    std::vector<int> GeneralCollectPopGroup;  // ids of the pop groups that collected pieces for a target

    // Counters since the last check whether the intense music should continue.
    int EliminatedNodeAndObstacleInCheckTurn = 0;
    int EliminatedItemsInCheckTurn = 0;
    int CheckTurn = 0;

    // Values of the whole level.
    int LevelEnterGoldCount = 0;
    int BuyPlusFiveCount = 0;
    std::vector<int> StepsPerSubBoard;  // moves left at each change of region or board
  };

  struct GameInfo {
    void Init(uint32_t seed);

    int DroppingOutNodeCount = 0;
    int RocketTotalPopCount = 0;  // despite the name: rockets that were created
    uint32_t StartSeed = 0;       // seed from the clock, even if the level uses its own seed
  };

  /// True if nothing has moved on the board in this step. Each step starts with true, and whatever moves sets it to
  /// false.
  PROPERTY bool AllBlocksIdle() const { return GameFrameInfo.AllBlocksIdle; }
  void SetAllBlocksIdle(bool value) { GameFrameInfo.AllBlocksIdle = value; }

  /// Resets GameTurnInfo and GameFrameInfo, but not the counters of the level.
  void OnInit();
  /// Only resets GameFrameInfo.
  void Reset();
  /// Resets GameTurnInfo. OnNewTurn() resets the counters of the turn.
  void ResetTurnInfo();
  /// Has no effect, because PuzzleInfo::Reset() does nothing.
  void ResetPuzzleInfo();
  /// Resets the counters of the turn in GamePuzzleInfo.
  void OnNewTurn();
  void ResetGeneralCollectPopGroup();

  void OnNodePoped(PuzzleNodeInstance* node, const PuzzlePoppingMethod& method);
  static bool IsRocket(NodeType type);
  /// Counts new rockets, and reports their number to the league event. Ignores all other pieces.
  void OnNodeMerged(NodeType type);
  /// If a rocket was created, lights up the display of the league event. Doesn't count the rocket.
  void OnNodeMergedShowUIEffect(NodeType type);
  /// Raises the number of pieces that are still dropping out.
  void OnNodeStartDropOut(PuzzleNodeInstance* node);
  /// Lowers the number of pieces that are still dropping out.
  void OnNodeDropOutDone(PuzzleNodeInstance* node);

  /// Returns how many bombs have popped in this turn.
  int GetAreaItemGroupCount() const { return GamePuzzleInfo.AreaPopGroupCount; }
  int GetRocketItemPopCount() const { return GamePuzzleInfo.RocketPopGroupCount; }
  /// Returns the number of matches in this turn, not the number of pieces.
  int GetNormalNodePopCount() const { return GamePuzzleInfo.NormalPopGroupCount; }
  int GetDroppingOutNodeCount() const { return GameMainInfo.DroppingOutNodeCount; }

  void SetLevelEnterGold(int gold);
  void AddBuyPlusFiveCount();
  void ResetBuyPlusFive();

  // ---- Times by the device's clock: points in time are in ticks, durations in whole seconds.
  void RecordLevelBeginTime(int64_t time);
  void RecordLatestStepTime();
  std::string GetStepDurationSeries() const;
  int64_t GetLevelDuration() const;

  // ---- Boosters and powers. These are static, because scripts also call them between levels.
  /// Takes the used boosters from the player's items. Called at the first move.
  void TrueUseCostBoost();
  /// Adds a booster that the player takes into the level. TrueUseCostBoost() takes it from their items.
  static void AddUsedBoostId(int itemId);
  /// Returns the item ids of all boosters that were taken into the level.
  static std::vector<int> GetBoostId();
  static void ClearCostBoostId();
  static bool IsUsePreItem();
  static bool IsUseLevelItem();
  static bool IsUseItem();
  static void ResetUseItemFlag();
  static void SetTipBoostId(int id);
  static int GetTipBoostId();
  static void ClearTipBoostId();

  static inline bool useNormalHammer = false;
  static inline bool useSuperHammer = false;
  static inline bool useExchangeGlove = false;

  TurnInfo GameTurnInfo;
  FrameInfo GameFrameInfo;
  PuzzleInfo GamePuzzleInfo;
  GameInfo GameMainInfo;

 private:
  void CountCollectedGroupOnce(PuzzleNodeInstance* node, int groupId);

  static inline std::vector<int> _costBoostId;
  static inline int tipBoostId = 0;

  int64_t _levelStartTime = 0;
  int64_t _latestStepTime = 0;
  std::vector<int64_t> _stepDurations;
};
