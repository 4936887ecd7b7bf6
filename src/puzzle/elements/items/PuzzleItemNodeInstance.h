#pragma once
#include "engine/core/Link.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/model/shapes/PopPattern.h"

class GamePuzzleNodeItem;

/// The rows that a special piece clears, and their widths.
struct ItemKey {
  std::vector<int> Offset{0};
  std::vector<int> Range{0};
};

/// A special piece: as soon as it pops, it pops the cells of its pattern. As it stands it is a bomb.
class PuzzleItemNodeInstance : public PuzzleNodeInstance {
 public:
  PuzzleItemNodeInstance(const NodeKey& key, PuzzleBlockInstance& block, ItemKey itemKey = {},
                         PopPattern pattern = PopPattern::None);

  using PuzzleNodeInstance::CanPop;
  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;
  void PopScene(PuzzlePoppingMethod& popMethod) override;
  void DoSwitchStart() override;
  void DoDoubleClick(Callback<void()> finishAction) override;
  bool CanPop(const PuzzlePoppingMethod& popMethod, bool bSkipInfoCheck) const override;
  bool TakesHit(EliminateType type) const override;
  bool CanDoubleClickPop() const override;
  bool IsItemNode() const override;
  virtual void TriggerItemPop();

  std::vector<int> Offset;
  std::vector<int> Range;
  PopPattern Pattern;
  double ItemInitTime;

 protected:
  /// The name of its timings in the elimination settings.
  std::string ItemName() const;
  /// Its cell and its view, also when a pop without delays has taken it off the board already.
  PuzzleBlockInstance& PopBlock() const;
  Ref<GamePuzzleNodeItem> PopView() const;

 private:
  bool IsNew() const;

  Link<PuzzleBlockInstance> _popBlock;
  Ref<GamePuzzleNodeItem> _popView;
};
