#pragma once
#include "engine/core/Link.h"
#include "puzzle/elements/powers/PuzzlePowerType.h"
#include "puzzle/model/board/BlockList.h"

class PuzzleBoard;
class PuzzlePopGroupPower;

/// The hammers and the exchange glove: where they can be used, how the allowed cells are highlighted, and how the
/// player pays. This class doesn't check whether the player owns a power. The button of the power does that.
class PuzzlePowerManager : public Tracked {
 public:
  static constexpr const char* MASK_PATH = "Prefabs/UI/PanelUsePower";
  static constexpr const char* LIGHT_EFFECT_NAME = "FX_Hammer_02";
  static constexpr const char* HAMMER_NODE_HIGHLIGHT = "FX_Plane_Glow";
  static constexpr const char* SUPERHAMMER_NODE_HIGHLIGHT = "FX_Plane_Glow_superhammer";

  /// Highlights the cells on which the power can be used. Returns false while a hammer or the glove is being used.
  bool TryPreparePower(PuzzleBoard* board, PuzzlePowerType type);
  void RemoveMaskEffect();
  /// Returns true if the player is finished with the power. If it returns false, the power stays selected.
  bool TryUsePuzzleItem(PuzzlePowerType type, PuzzleBlockInstance* block);
  bool CanUseHammer(const PuzzleBlockInstance& block) const;
  bool CanUseHammerInTutorial(PuzzleBlockInstance& block) const;

  /// Returns true if exchanging the two cells would change anything. `from` must contain a piece.
  static bool CanExchange(PuzzleBlockInstance& from, PuzzleBlockInstance& to);
  /// Takes one glove from the player's items.
  void DoUseExchangeGlove();
  /// Highlights the cells that the glove can reach from `newSource`, and removes the highlight from the cells around
  /// `oldSource`.
  void ShowExchangeGloveEffect(PuzzleBlockInstance* oldSource = nullptr, PuzzleBlockInstance* newSource = nullptr);
  /// Does nothing if `source` is null.
  void HideExchangeGloveEffect(PuzzleBlockInstance* source = nullptr);

  ExchangeGloveStatus exchangeGloveStatus = ExchangeGloveStatus::Idle;

 private:
  void PrepareMaskEffect(PuzzleBoard& board, PuzzlePowerType type);
  static BlockList GetHammerLegalBlocks(const BlockList& blocks);
  static void PrepareLegalBlockHighlight(const BlockList& blocks, const BlockList& legalBlocks);
  void SetItemButtonView(PuzzlePowerType type);
  static void PlayerClickEffect(Ref<SceneObject> parent, Vector3 position);

  /// In the hammer's tutorial, returns true even if the hammer can't be used on this cell.
  bool TryUsePuzzleHammer(PuzzlePowerType type, PuzzleBlockInstance& block);
  bool TryUsePuzzleExchangeGlove();
  void PlayPowerAnimation(PuzzlePowerType type);
  void CleanUp(Ref<SceneObject> effect);
  void UsePower(PuzzlePowerType type);
  void DoUseNormalHammer();
  void DoUseSuperHammer();
  void StrikeAndConsumeItem(PuzzlePopGroupPower& blow);

  int _currentHighlightIndex = -1;  // index of the selected power's button, which is shown above the dark mask
  Ref<Transform> _powerAnchor;      // the normal parent of the highlighted button
  Ref<SceneObject> _maskPanel;
  Link<PuzzleBlockInstance> _triggerBlock;
  bool _isUsingHammer = false;
};
