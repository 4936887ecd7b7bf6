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

/// The cells that one trigger hits, and the way a hit goes down through the layers of a cell. Groups belong to the
/// running level's store: pieces remember the hit that they took last.
class PuzzlePopGroup : public Tracked {
 public:
  /// Each step calls what it is given once, when it is done.
  using PreparePopFunc = Callback<void(Callback<void()>)>;
  using PopOnStepFunc = Callback<void(const ::PopBlockList&, Callback<void()>)>;
  using PostPopFunc = Callback<void(Callback<void()>)>;

  static constexpr int MAX_DAMAGE = 99;
  static constexpr int NORMAL_DAMAGE = 1;
  static constexpr int NO_DAMAGE = 0;

  /// The constructor of a kind goes on with mPoppingMethod = CreatePoppingMethod().
  explicit PuzzlePopGroup(PuzzleBlockInstance* triggerBlock);
  PuzzlePopGroup(const PuzzlePopGroup&) = delete;

  /// Groups of one ID count as one hit: no cell takes two of them.
  PROPERTY int ID() const { return _id; }
  void SetID(int id) { _id = id; }
  void UpdateID();
  PROPERTY PuzzleNodeInstance* Trigger() const { return mTrigger; }
  PROPERTY PuzzleBlockInstance* TriggerBlock() const { return mTriggerBlock; }
  PROPERTY PopBlockListInfo& BlockInfo() { return mInfo; }
  PROPERTY PuzzlePoppingMethod& PopMethod() { return mPoppingMethod; }
  PROPERTY EliminateType PopType() const { return mPoppingMethod.PoppingType; }
  void SetTriggerPopingMethod(PuzzlePoppingMethod* popMethod);
  void CopyPopMethodStatuses(const PuzzlePoppingMethod& popMethod);

  PROPERTY virtual PuzzlePopGroupType GroupType() const = 0;
  virtual bool CanPop();
  virtual bool IsForcePop() const;
  virtual bool IsMergeToItem() const;
  virtual bool NeedPlayPopAnim() const;
  /// Does not ask CanPop.
  void Pop();

  /// Hits the layers of one cell from the top down. With forceIter none of them shields another.
  PopedResult TesselPop(PuzzleBlockInstance& block, PuzzleNodeInstance* node = nullptr, bool popNodeScene = true,
                        bool forceIter = false);
  /// Hits one cell, and its neighbours when that destroyed a piece which passes hits on.
  PopedResult PopOneBlock(PuzzleBlockInstance& block, bool unlockNode, bool popNodeScene,
                          bool forcePopNeighbour = false, bool forceIter = false);
  void PopBlockList(const ::PopBlockList& list, bool unlockNode, bool popNodeScene,
                    BlockList* destroyedBlocks = nullptr, bool forcePopNeighbour = false, bool forceIter = false);
  void PopExtraNode(PuzzleBlockInstance& block, const BlockList& extraBlocks);
  PopedResult PopOne(PuzzleBlockInstance& block, PuzzleNodeInstance* node = nullptr);
  PopedResult PopOneWithNewID(PuzzleBlockInstance& block, PuzzleNodeInstance* node = nullptr);

 protected:
  virtual void PutSourceStateInPopMethod();
  virtual PuzzlePoppingMethod CreatePoppingMethod() = 0;
  virtual void StartPop() = 0;

  /// A hit of this group without colour and kind of piece.
  PuzzlePoppingMethod PlainHit(EliminateType type, int damage = NORMAL_DAMAGE);
  /// A hit of this group with the colour and kind of its trigger.
  PuzzlePoppingMethod TriggerHit(EliminateType type, int damage = NORMAL_DAMAGE);

  void RegisterPreparePopFunc(PreparePopFunc func);
  void RegisterPopFunc(PopOnStepFunc func);
  void RegisterPostPopFunc(PostPopFunc func);
  /// Runs the prepare steps, the pop function for each list of cells, and the post steps, each after the other.
  void StartPopProcess();

  /// Adds the layers of the piece, if there is one, and those of the cell.
  static void InitTargetState(IPoppableList& targets, PuzzleBlockInstance& block, PuzzleNodeInstance* node = nullptr);
  /// Carries the layers of a cell along; its grass only where grass may spread from.
  void AddTrimmedPuzzleStatus(PuzzleBlockInstance& block);
  /// Carries all layers of a piece and of a cell along; either may be none.
  void CarryLayersOf(PuzzleNodeInstance* node, PuzzleBlockInstance* block);

  Link<PuzzleNodeInstance> mTrigger;
  Link<PuzzleBlockInstance> mTriggerBlock;
  PopBlockListInfo mInfo{0};
  PuzzlePoppingMethod mPoppingMethod;
  Link<PuzzlePoppingMethod> mTriggerPopingMethod;  // of the plane that brought this group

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
