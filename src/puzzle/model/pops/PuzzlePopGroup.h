#pragma once
#include "engine/core/Link.h"
#include "puzzle/model/pops/PopBlockListInfo.h"
#include "puzzle/model/pops/PuzzlePoppingMethod.h"

enum class PuzzlePopGroupType {
  ClickTessel,
  PopSelf,
  Item,
  ItemMerge,
  ItemAllColor,
  ItemAllChanger,
  Power,
  FinalPop,
  FakePop,
  Plane,
  WallPaper
};

/// Hits a group of cells, for example a match or the area around a bomb. The trigger is the piece or cell that starts
/// the pop. In each cell, the hit goes through the layers from top to bottom. The LevelStore owns all groups, because
/// each piece keeps a pointer to its last hit.
class PuzzlePopGroup : public Tracked {
 public:
  /// The steps of a pop. Each function must call its callback exactly once, when the step is finished.
  using PreparePopFunc = Callback<void(Callback<void()>)>;
  using PopOnStepFunc = Callback<void(const ::PopBlockList&, Callback<void()>)>;
  using PostPopFunc = Callback<void(Callback<void()>)>;

  static constexpr int MAX_DAMAGE = 99;
  static constexpr int NORMAL_DAMAGE = 1;
  static constexpr int NO_DAMAGE = 0;

  /// After calling this, the constructor of a subclass must set mPoppingMethod = CreatePoppingMethod().
  explicit PuzzlePopGroup(PuzzleBlockInstance* triggerBlock);
  PuzzlePopGroup(const PuzzlePopGroup&) = delete;

  /// Groups with the same ID count as one hit: a cell can't be hit by two of them.
  PROPERTY int ID() const { return _id; }
  void SetID(int id) { _id = id; }
  void UpdateID();
  PROPERTY PuzzleNodeInstance* Trigger() const { return mTrigger; }
  PROPERTY PuzzleBlockInstance* TriggerBlock() const { return mTriggerBlock; }
  PROPERTY PopBlockListInfo& BlockInfo() { return mInfo; }
  PROPERTY PuzzlePoppingMethod& PopMethod() { return mPoppingMethod; }
  PROPERTY EliminateType PopType() const { return mPoppingMethod.PoppingType; }
  void SetTriggerPopingMethod(PuzzlePoppingMethod* popMethod);
  /// Adds the layers that `popMethod` spreads, for example grass, to the hit of this group.
  void CopyPopMethodStatuses(const PuzzlePoppingMethod& popMethod);

  PROPERTY virtual PuzzlePopGroupType GroupType() const = 0;
  virtual bool CanPop();
  virtual bool IsForcePop() const;
  virtual bool IsMergeToItem() const;
  virtual bool NeedPlayPopAnim() const;
  /// Starts the pop. Doesn't check CanPop().
  void Pop();

  /// Hits the layers of one cell from top to bottom. With `forceIter`, every layer is hit; otherwise, layers can
  /// protect those below them.
  PopedResult TesselPop(PuzzleBlockInstance& block, PuzzleNodeInstance* node = nullptr, bool popNodeScene = true,
                        bool forceIter = false);
  /// Hits one cell. If this destroys a piece whose pop also hits its neighbours, hits the neighbours, too.
  PopedResult PopOneBlock(PuzzleBlockInstance& block, bool unlockNode, bool popNodeScene,
                          bool forcePopNeighbour = false, bool forceIter = false);
  void PopBlockList(const ::PopBlockList& list, bool unlockNode, bool popNodeScene,
                    BlockList* destroyedBlocks = nullptr, bool forcePopNeighbour = false, bool forceIter = false);
  /// Hits those neighbours of `block` that are in `extraBlocks`.
  void PopExtraNode(PuzzleBlockInstance& block, const BlockList& extraBlocks);
  PopedResult PopOne(PuzzleBlockInstance& block, PuzzleNodeInstance* node = nullptr);
  PopedResult PopOneWithNewID(PuzzleBlockInstance& block, PuzzleNodeInstance* node = nullptr);

 protected:
  /// Adds the layers of the start cells to the hit. Some layers, such as grass, spread from there to the other cells
  /// that are hit.
  virtual void PutSourceStateInPopMethod();
  virtual PuzzlePoppingMethod CreatePoppingMethod() = 0;
  virtual void StartPop() = 0;

  /// Creates a hit that belongs to this group but has no colour and no type of piece.
  PuzzlePoppingMethod CreatePlainHit(EliminateType type, int damage = NORMAL_DAMAGE);
  /// Creates a hit that belongs to this group, with the colour and type of the trigger piece.
  PuzzlePoppingMethod CreateTriggerHit(EliminateType type, int damage = NORMAL_DAMAGE);

  void RegisterPreparePopFunc(PreparePopFunc func);
  void RegisterPopFunc(PopOnStepFunc func);
  void RegisterPostPopFunc(PostPopFunc func);
  /// Runs all steps, one after the other: the prepare functions, then the pop function for each list of cells, then the
  /// post functions.
  void StartPopProcess();

  /// Adds the layers of the piece and of the cell to `targets`. `node` may be null.
  static void InitTargetState(IPoppableList& targets, PuzzleBlockInstance& block, PuzzleNodeInstance* node = nullptr);
  /// Adds the layers of this cell to the hit, which can spread them to other cells (see IPoppable::PopTarget()). Leaves
  /// out grass that can't spread from this cell.
  void AddTrimmedPuzzleStatus(PuzzleBlockInstance& block);
  /// Adds all layers of a piece and of a cell to the hit, which can spread them to other cells. Both arguments may be
  /// null.
  void AddLayersToHit(PuzzleNodeInstance* node, PuzzleBlockInstance* block);

  Link<PuzzleNodeInstance> mTrigger;
  Link<PuzzleBlockInstance> mTriggerBlock;
  PopBlockListInfo mInfo{0};
  PuzzlePoppingMethod mPoppingMethod;
  /// If a plane has carried this group (a rocket or a bomb) to its target: the hit of the plane. Otherwise null.
  Link<PuzzlePoppingMethod> mTriggerPopingMethod;

 private:
  void RunNextFunc();
  PopedResult HitLayer(IPoppable& layer, PuzzleBlockInstance& block, PuzzleNodeInstance* node);

  static inline int _groupIDCounter = 0;
  int _id = 0;
  std::vector<PreparePopFunc> _prepareFuncList;
  PopOnStepFunc _popFunc;
  std::vector<PostPopFunc> _postPopFuncList;
  int _nextFunc = 0;
};
