#pragma once
#include "engine/core/Link.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/model/shapes/PopPattern.h"

class GamePuzzleNodeItem;

/// The area that a special piece clears: `Offset` lists its rows relative to the piece, `Range` the width of each row.
struct ItemKey {
  std::vector<int> Offset{0};
  std::vector<int> Range{0};
};

/// A special piece. When it pops, it also pops the cells of its pattern. Bombs use this class directly; the other
/// special pieces have classes of their own.
class PuzzleItemNodeInstance : public PuzzleNodeInstance {
 public:
  PuzzleItemNodeInstance(const NodeKey& key, PuzzleBlockInstance& block, ItemKey itemKey = {},
                         PopPattern pattern = PopPattern::None);

  using PuzzleNodeInstance::CanPop;
  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;
  void PopScene(PuzzlePoppingMethod& popMethod) override;
  /// DoSwitchStart() and DoDoubleClick() only play animations. `finishAction` must pop the piece.
  void DoSwitchStart() override;
  void DoDoubleClick(Callback<void()> finishAction) override;
  bool CanPop(const PuzzlePoppingMethod& popMethod, bool bSkipInfoCheck) const override;
  bool CanBeHitBy(EliminateType type) const override;
  bool CanDoubleClickPop() const override;
  bool IsItemNode() const override;
  virtual void TriggerItemPop();

  std::vector<int> Offset;
  std::vector<int> Range;
  PopPattern Pattern;
  double ItemInitTime;

 protected:
  /// Returns the name under which EliminateConfiguration stores the timings of this piece.
  std::string ItemName() const;
  /// These two functions return the cell and the view of the piece, even if the piece has already left the board. That
  /// happens when a pop has no delays.
  PuzzleBlockInstance& CurrentOrLastBlock() const;
  Ref<GamePuzzleNodeItem> CurrentOrLastView() const;

 private:
  bool IsJustCreated() const;

  Link<PuzzleBlockInstance> _popBlock;
  Ref<GamePuzzleNodeItem> _popView;
};
