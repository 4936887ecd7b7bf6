#pragma once
#include "engine/motion/Curve.h"
#include "framework/RuntimeSingleton.h"
#include "puzzle/play/bonus/LastBonusDelayConfig.h"
#include "puzzle/play/bonus/PuzzleBoostManager.h"
#include "puzzle/play/levels/LevelData.h"

/// Settings of the boosters, the hammers, and the special pieces that replace the remaining moves after a win. Times
/// are in seconds.
class PowerConfiguration : public RuntimeSingleton<PowerConfiguration> {
 public:
  struct PowerProperty {
    PuzzleBoostManager::BoostType BoostType{};
    std::vector<PuzzleBoostManager::BoostItemType> BoostItemTypeList;
  };

  // Boosters that are placed on the board before the first move.
  float BoostEntryAnimationTime = 0.3f;
  float BoostEntryAnimationInterval = 0.2f;
  float BoostEntryItemBornDelay = 1;
  float BoostEntryFadeInTime = 0.5f;
  std::vector<PowerProperty> powerProperty;  // one entry for each booster slot
  std::vector<PowerProperty> eventPowerProperty;

  // Hammers.
  float HammerAniTime = 1;
  float SuperHammerAniTime = 1.5f;

  // The bonus round after a win (the "last bonus"): the remaining moves become special pieces.
  float LastBonusCreateInternal = 0.1f;
  float LastBonusBeginDelay = 0.5f;
  float FlyTime = 1.5f;
  float CoinControlDis = 3;
  float CoinInitialScale = 0.4f;
  float CoinEndScale = 0.8f;
  float CoinFlyTime = 1.5f;
  Curve CoinMoveCurve;
  Curve CoinScaleCurve;
  float AutoPopDelayMin = 0.1f;
  float AutoPopDelayMax = 0.2f;
  int MaxTransformP = 70;
  std::vector<LevelData::DropProp> TransformItems;
  std::vector<LastBonusDelayConfig> PopDelayConfig;

  // Extra moves that the player has bought are added in several steps. Seconds between two steps, and before the last
  // one.
  float AddMoveBetweenDelay = 0.18f;
  float AddFinalMoveDelay = 0.18f;
};
