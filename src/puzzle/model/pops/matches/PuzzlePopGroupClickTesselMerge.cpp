#include "puzzle/model/pops/matches/PuzzlePopGroupClickTesselMerge.h"

#include "framework/random/TesselRandom.h"
#include "puzzle/elements/settings/PowerConfiguration.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/model/pops/PuzzlePopGroupSelf.h"
#include "puzzle/play/bonus/LastBonusHelper.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "puzzle/view/Looks.h"
#include "puzzle/view/effects/GamePuzzleEffect.h"
#include "puzzle/view/nodes/GamePuzzleNode.h"

PuzzlePopGroupClickTesselMerge::PuzzlePopGroupClickTesselMerge(PuzzleBlockInstance& triggerBlock,
                                                               PuzzleBlockInstance& dstBlock, BlockList blocks,
                                                               NodeType mergeType)
    : PuzzlePopGroupClickTesselExecutor(triggerBlock, dstBlock),
      _popBlockList(std::move(blocks)),
      _mergeType(mergeType) {}

bool PuzzlePopGroupClickTesselMerge::IsMergeToItem() const { return true; }

void PuzzlePopGroupClickTesselMerge::CollectPopBlockListInfo() {
  PrepareOneStepPop(_popBlockList);
  BlockList merged = mInfo.GetMainPopList(0);
  std::erase(merged, mTriggerBlock);
  mInfo.AssignMainPopList(0, std::move(merged));
  mInfo.NodeChangeList.push_back(PopListFinderUtils::GenerateNodeChangeKey(*mTriggerBlock, _popBlockList, _mergeType,
                                                                           mTrigger->Value, true, true));
}

void PuzzlePopGroupClickTesselMerge::StartPop() {
  using Merge = PuzzlePopGroupClickTesselMerge;
  RegisterPreparePopFunc({this, &Merge::PreparePop});
  RegisterPopFunc({this, &Merge::PopOneStep});
  for (auto step : {&Merge::Twist, &Merge::PlayMerge, &Merge::OnMergeDone, &Merge::OnPopFinish})
    RegisterPostPopFunc({this, step});
  StartPopProcess();
}

void PuzzlePopGroupClickTesselMerge::PreparePop(Callback<void()> done) {
  mInfo.SetMainPopListLock(true);
  PopBlockListHelper::SetLock(mInfo.NodeChangeList, true);
  PopBlockListHelper::LockNode(mInfo.NodeChangeList, false);
  done();
}

void PuzzlePopGroupClickTesselMerge::PopOneStep(const ::PopBlockList& list, Callback<void()> done) {
  BlockList destroyed;
  PopBlockList(list, true, false, &destroyed);
  for (PuzzleBlockInstance* block : destroyed)
    if (block->StayingNode) _popedNodeList.push_back(block->StayingNode);
  for (const NodeKey& key : mInfo.NodeChangeList) PopOneBlock(*key.ExecuteBlock, true, false);
  done();
}

void PuzzlePopGroupClickTesselMerge::Twist(Callback<void()> done) {
  _twistingCount = std::ssize(_popedNodeList);
  if (_twistingCount == 0) return done();
  for (PuzzleNodeInstance* node : _popedNodeList) {
    node->SceneNode->DoTwist(mTriggerBlock->Coord, [this, done] {
      if (--_twistingCount == 0) done();
    });
  }
}

void PuzzlePopGroupClickTesselMerge::PlayMerge(Callback<void()> done) {
  std::vector<Ref<GamePuzzleNode>> views;
  for (PuzzleNodeInstance* node : _popedNodeList)
    if (node->Type != NodeType::JigsawPiece) views.push_back(node->SceneNode);
  Looks::Sound(WwiseAudioManager::EventType::BonusCreate);
  GamePuzzleEffect::PlayMergeEffect(mTrigger->SceneNode, views, done);
}

void PuzzlePopGroupClickTesselMerge::OnMergeDone(Callback<void()> done) {
  for (PuzzleNodeInstance* node : _popedNodeList) node->PopScene(mPoppingMethod);
  for (NodeKey& key : mInfo.NodeChangeList) CreateItem(key);
  done();
}

void PuzzlePopGroupClickTesselMerge::CreateItem(NodeKey& key) {
  PuzzleNodeInstance* item = key.ExecuteBlock->ExecuteKey(key, false);
  auto statistics = PuzzleGameMain::GameStatistics();
  statistics->OnNodeMerged(key.Prop.Type);
  statistics->OnNodeMergedShowUIEffect(key.Prop.Type);
  // Removes the view of the trigger piece. The piece can't do that itself, because the state Popping can't change to
  // Dead.
  if (mTrigger->SceneNode) mTrigger->SceneNode->Kill();
  if (!item) return;

  float shown = item->SceneNode->ShowAsMerge();
  if (LastBonusHelper::CanMergedItemPop(*item)) {
    auto settings = PowerConfiguration::Instance();
    float delay = MarlowFramework::TesselRandom::Range(settings->AutoPopDelayMin, settings->AutoPopDelayMax);
    PuzzlePopGroupSelf::CreateAndPop(*item, true, nullptr, shown + delay);
  }
  GamePuzzleEffect::ShowLeaguePointForRocket(*item);
}

void PuzzlePopGroupClickTesselMerge::OnPopFinish(Callback<void()> done) {
  mInfo.SetMainPopListLock(false);
  PopBlockListHelper::SetLock(mInfo.NodeChangeList, false);
  done();
}
