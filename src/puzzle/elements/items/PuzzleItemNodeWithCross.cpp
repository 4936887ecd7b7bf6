#include "puzzle/elements/items/PuzzleItemNodeWithCross.h"

#include "framework/random/TesselRandom.h"
#include "puzzle/elements/TargetToNodeTypeConfiguration.h"
#include "puzzle/elements/planes/PlaneUtility.h"
#include "puzzle/model/LevelStore.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/pops/EliminateConfiguration.h"
#include "puzzle/model/pops/PuzzlePopGroupFactory.h"
#include "puzzle/model/pops/items/PuzzlePopGroupPlane.h"
#include "puzzle/model/pops/patterns/PuzzlePopGroupLine.h"
#include "puzzle/play/bonus/PuzzleBoostManager.h"
#include "puzzle/play/run/PuzzleGameMain.h"

PuzzleItemNodeWithCross::PuzzleItemNodeWithCross(const NodeKey& key, PuzzleBlockInstance& block, ItemKey itemKey,
                                                 PopPattern pattern)
    : PuzzleItemNodeInstance(key, block, std::move(itemKey), pattern) {}

void PuzzleItemNodeWithCross::OnSceneNodePoped() {
  PuzzleItemNodeInstance::OnSceneNodePoped();
  int count = GetPlaneCount();
  int index = 0;
  for (PuzzleBlockInstance* target : PlaneUtility::GetTargetBlock(*ParentBoard(), CurrentOrLastBlock(), count))
    Launch(index++, *target);

  PuzzleGameMain::PuzzleScene()->NotifyTargetAdded(
      TargetToNodeTypeConfiguration::AnyItemTargetOr(GameTargetType::ItemCross), -count);
}

void PuzzleItemNodeWithCross::Launch(int index, PuzzleBlockInstance& target) {
  if (target.StayingNode && target.StayingNode->Type == NodeType::Cross)
    ++PuzzleGameMain::GameStatistics()->GamePuzzleInfo.TotalCrossTargetThisTurn;
  const PuzzlePoppingMethod& origin = PopMethod ? *PopMethod : PuzzlePoppingMethod();
  auto* plane = LevelStore::Make<PuzzlePopGroupPlane>(*this, CurrentOrLastBlock(), target, origin);
  for (PuzzlePopGroup* load : SetCarryPopGroup(index, target, origin)) plane->AddCarryPopGroup(*load);
  plane->SetDirectionIndex(index, GetBasePlaneCount());
  if (plane->CanPop()) plane->Pop();
}

int PuzzleItemNodeWithCross::GetBasePlaneCount() const { return Type == NodeType::Merged_Cross_Cross ? 3 : 1; }

int PuzzleItemNodeWithCross::GetPlaneCount() const {
  return GetBasePlaneCount() * (PuzzleGameMain::PuzzleScene()->PuzzleBoostMag()->IsDoublePlane ? 2 : 1);
}

std::vector<PuzzlePopGroup*> PuzzleItemNodeWithCross::SetCarryPopGroup(int index, PuzzleBlockInstance& targetBlock,
                                                                       const PuzzlePoppingMethod& originPopMethod) {
  std::vector<PuzzlePopGroup*> groups;
  if (index != 0) return groups;
  if (Type == NodeType::Merged_HV1_Cross) {
    float flight = EliminateConfiguration::Instance()->FlyDuration;
    for (PuzzlePopGroupLine* line :
         PuzzlePopGroupLine::CreatPopGroupLine(IsVerticle(SourceNodes), targetBlock, flight)) {
      line->SetGameSceneVisible(false);
      groups.push_back(line);
    }
  } else if (Type == NodeType::Merged_Area3_Cross) {
    if (PuzzlePopGroup* area = PuzzlePopGroupFactory::CreatPuzzlePopGroup(PopPattern::Area, targetBlock))
      groups.push_back(area);
  }
  for (PuzzlePopGroup* group : groups) group->CopyPopMethodStatuses(originPopMethod);
  return groups;
}

bool PuzzleItemNodeWithCross::IsVerticle(const NodeList& sourceNodes) {
  auto madeFrom = [pair = std::span(sourceNodes).first(std::min<size_t>(2, sourceNodes.size()))](NodeType type) {
    return std::ranges::count(pair, type, &PuzzleNodeInstance::Type) > 0;
  };
  return madeFrom(NodeType::HV1) ? MarlowFramework::TesselRandom::Range(0, 2) == 0 : madeFrom(NodeType::V1);
}
