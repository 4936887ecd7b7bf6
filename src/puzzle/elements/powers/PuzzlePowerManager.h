#pragma once
#include "engine/core/Link.h"
#include "puzzle/elements/powers/PuzzlePowerType.h"
#include "puzzle/model/board/BlockList.h"

class PuzzleBoard;
class PuzzlePopGroupPower;

/// The hammers and the exchange glove: their rules, their mask and their cost. The player's input says when. Whether a
/// power is in stock only its button asks.
class PuzzlePowerManager : public Tracked {
 public:
  static constexpr const char* MASK_PATH = "Prefabs/UI/PanelUsePower";
  static constexpr const char* LIGHT_EFFECT_NAME = "FX_Hammer_02";
  static constexpr const char* HAMMER_NODE_HIGHLIGHT = "FX_Plane_Glow";
  static constexpr const char* SUPERHAMMER_NODE_HIGHLIGHT = "FX_Plane_Glow_superhammer";

  /// Not while a hammer swings or the glove is at work.
  bool TryPreparePower(PuzzleBoard* board, PuzzlePowerType type);
  void RemoveMaskEffect();
  /// True when the power is done with; else it stays armed.
  bool TryUsePuzzleItem(PuzzlePowerType type, PuzzleBlockInstance* block);
  bool CanUseHammer(const PuzzleBlockInstance& block) const;
  bool CanUseHammerInTutorial(PuzzleBlockInstance& block) const;

  /// Whether that changes anything. The first cell holds a piece.
  static bool CanExchange(PuzzleBlockInstance& from, PuzzleBlockInstance& to);
  /// Pays for the swap.
  void DoUseExchangeGlove();
  /// Lights the cells that the glove reaches.
  void ShowExchangeGloveEffect(PuzzleBlockInstance* oldSource = nullptr, PuzzleBlockInstance* newSource = nullptr);
  void HideExchangeGloveEffect(PuzzleBlockInstance* source = nullptr);

  ExchangeGloveStatus exchangeGloveStatus = ExchangeGloveStatus::Idle;

 private:
  void PrepareMaskEffect(PuzzleBoard& board, PuzzlePowerType type);
  static BlockList GetHammerLegalBlocks(const BlockList& blocks);
  static void PrepareLegalBlockHighlight(const BlockList& blocks, const BlockList& legalBlocks);
  void SetItemButtonView(PuzzlePowerType type);
  static void PlayerClickEffect(Ref<SceneObject> parent, Vector3 position);

  bool TryUsePuzzleHammer(PuzzlePowerType type, PuzzleBlockInstance& block);
  bool TryUsePuzzleExchangeGlove();
  void PlayPowerAnimation(PuzzlePowerType type);
  void CleanUp(Ref<SceneObject> effect);
  void UsePower(PuzzlePowerType type);
  void DoUseNormalHammer();
  void DoUseSuperHammer();
  void Strike(PuzzlePopGroupPower& blow);

  int _currentHighlightIndex = -1;  // of the button that is lifted above the mask
  Ref<Transform> _powerAnchor;      // where that belongs
  Ref<SceneObject> _maskPanel;
  Link<PuzzleBlockInstance> _triggerBlock;
  bool _isUsingHammer = false;
};
