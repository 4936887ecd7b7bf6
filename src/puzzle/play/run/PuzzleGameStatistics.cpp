#include "puzzle/play/run/PuzzleGameStatistics.h"

#include "content/scripts/LuaManager.h"
#include "events/league/LeagueManager.h"
#include "framework/MarlowEventManager.h"
#include "home/scene/ConstructManager.h"
#include "player/UserInfoManager.h"
#include "puzzle/elements/TargetToNodeTypeConfiguration.h"
#include "puzzle/model/nodes/NodeTypeUtils.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/model/pops/PuzzlePopGroup.h"
#include "puzzle/play/bonus/BoostTipsManager.h"
#include "puzzle/play/run/LevelEvents.h"
#include "puzzle/play/run/PuzzleGameMain.h"

using Tessel::Construct::UserInfoManager;
using Tessel::Lua::LuaManager;

namespace {

int64_t SecondsSince(int64_t ticks) { return (Clock::UtcTicks() - ticks) / Clock::TicksPerSecond; }

}  // namespace

void PuzzleGameStatistics::TurnInfo::Reset() {
  CollectionGenerated = false;
  NodePoppedLastTurn.clear();
}

void PuzzleGameStatistics::PuzzleInfo::Reset() {}

void PuzzleGameStatistics::PuzzleInfo::ResetTurn() {
  NormalPopGroupCount = RocketPopGroupCount = AreaPopGroupCount = 0;
  TotalHammerThisTurn = TotalSuperHammerThisTurn = TotalGloveThisTurn = TotalCrossTargetThisTurn = 0;
  ++CheckTurn;
}

void PuzzleGameStatistics::PuzzleInfo::ResetCheckTurnInfo() {
  EliminatedNodeAndObstacleInCheckTurn = EliminatedItemsInCheckTurn = CheckTurn = 0;
}

bool PuzzleGameStatistics::PuzzleInfo::HaveUseBattleItemThisTurn() const {
  return TotalHammerThisTurn > 0 || TotalSuperHammerThisTurn > 0 || TotalGloveThisTurn > 0;
}

void PuzzleGameStatistics::GameInfo::Init(uint32_t seed) {
  RocketTotalPopCount = 0;
  StartSeed = seed;
}

void PuzzleGameStatistics::OnInit() {
  GameTurnInfo.Reset();
  GameFrameInfo.Reset();
}

void PuzzleGameStatistics::Reset() { GameFrameInfo.Reset(); }

void PuzzleGameStatistics::ResetTurnInfo() { GameTurnInfo.Reset(); }

void PuzzleGameStatistics::ResetPuzzleInfo() { GamePuzzleInfo.Reset(); }

void PuzzleGameStatistics::OnNewTurn() { GamePuzzleInfo.ResetTurn(); }

void PuzzleGameStatistics::ResetGeneralCollectPopGroup() { GamePuzzleInfo.GeneralCollectPopGroup.clear(); }

void PuzzleGameStatistics::OnNodePoped(PuzzleNodeInstance* node, const PuzzlePoppingMethod& method) {
  PuzzlePopGroup* group = method.PoppingGroup.Get();
  if (IsRocket(node->Type))
    ++GamePuzzleInfo.RocketPopGroupCount;
  else if (node->Type == NodeType::Area3)
    ++GamePuzzleInfo.AreaPopGroupCount;
  else if (group && node->Type == NodeType::Normal && method.PoppingType == EliminateType::PlayerClick &&
           group->Trigger() == node)
    ++GamePuzzleInfo.NormalPopGroupCount;
  else if (group)
    CountCollectedGroupOnce(node, group->ID());

  ++(node->IsItemNode() ? GamePuzzleInfo.EliminatedItemsInCheckTurn
                        : GamePuzzleInfo.EliminatedNodeAndObstacleInCheckTurn);
  GameTurnInfo.NodePoppedLastTurn.push_back(node);
}

void PuzzleGameStatistics::CountCollectedGroupOnce(PuzzleNodeInstance* node, int groupId) {
  std::vector<int>& groups = GamePuzzleInfo.GeneralCollectPopGroup;
  if (std::ranges::count(groups, groupId)) return;
  if (PuzzleGameMain::PuzzleScene()->GetTargetIndex(TargetToNodeTypeConfiguration::GetTargetType(node)) < 0) return;
  groups.push_back(groupId);
  GeneralCollectCountIncreaseEvent e;
  e.triggerNode = node;
  e.currentCollectCount = std::ssize(groups);
  MarlowFramework::MarlowEventManager::instance()->Raise(e);
}

bool PuzzleGameStatistics::IsRocket(NodeType type) { return type == NodeType::H1 || type == NodeType::V1; }

void PuzzleGameStatistics::OnNodeMerged(NodeType type) {
  if (!IsRocket(type)) return;
  ++GameMainInfo.RocketTotalPopCount;
  Ref<LeagueManager> league = LeagueManager::Instance();
  if (!league || !league->IsInActivity()) return;
  ScriptTable data = LuaManager::NewTable();
  data.Set("Count", GameMainInfo.RocketTotalPopCount);
  LuaManager::FireLuaEvent("evtUpdatePvpEvent", data);
}

void PuzzleGameStatistics::OnNodeMergedShowUIEffect(NodeType type) {
  if (NodeTypeHelper::NodeTypeEqual(type, NodeType::HV1)) LuaManager::FireLuaEvent("evtShowUpdatePvpLightEffectEvent");
}

void PuzzleGameStatistics::OnNodeStartDropOut(PuzzleNodeInstance*) { ++GameMainInfo.DroppingOutNodeCount; }

void PuzzleGameStatistics::OnNodeDropOutDone(PuzzleNodeInstance*) { --GameMainInfo.DroppingOutNodeCount; }

void PuzzleGameStatistics::SetLevelEnterGold(int gold) { GamePuzzleInfo.LevelEnterGoldCount = gold; }

void PuzzleGameStatistics::AddBuyPlusFiveCount() {
  ++GamePuzzleInfo.BuyPlusFiveCount;
  ++ConstructManager::Instance()->PuzzleResult().BuyPlusFiveCount;
}

void PuzzleGameStatistics::ResetBuyPlusFive() {
  GamePuzzleInfo.BuyPlusFiveCount = ConstructManager::Instance()->PuzzleResult().BuyPlusFiveCount = 0;
}

void PuzzleGameStatistics::RecordLevelBeginTime(int64_t time) { _levelStartTime = _latestStepTime = time; }

void PuzzleGameStatistics::RecordLatestStepTime() {
  _stepDurations.push_back(SecondsSince(_latestStepTime));
  _latestStepTime = Clock::UtcTicks();
}

std::string PuzzleGameStatistics::GetStepDurationSeries() const {
  std::string series;
  for (int64_t seconds : _stepDurations) series += (series.empty() ? "" : ",") + std::to_string(seconds);
  return series;
}

int64_t PuzzleGameStatistics::GetLevelDuration() const { return SecondsSince(_levelStartTime); }

void PuzzleGameStatistics::TrueUseCostBoost() {
  if (IsUsePreItem()) BoostTipsManager::Instance()->Reset();
  UserInfoManager::Instance()->UseCostBoost(_costBoostId);
}

void PuzzleGameStatistics::AddUsedBoostId(int itemId) {
  _costBoostId.push_back(itemId);
  ConstructManager::Instance()->PuzzleResult().AddUseItem(itemId);
}

std::vector<int> PuzzleGameStatistics::GetBoostId() { return _costBoostId; }

void PuzzleGameStatistics::ClearCostBoostId() { _costBoostId.clear(); }

bool PuzzleGameStatistics::IsUsePreItem() { return !_costBoostId.empty(); }

bool PuzzleGameStatistics::IsUseLevelItem() { return useNormalHammer || useSuperHammer || useExchangeGlove; }

bool PuzzleGameStatistics::IsUseItem() { return IsUsePreItem() || IsUseLevelItem(); }

void PuzzleGameStatistics::ResetUseItemFlag() { useNormalHammer = useSuperHammer = useExchangeGlove = false; }

void PuzzleGameStatistics::SetTipBoostId(int id) { tipBoostId = id; }

int PuzzleGameStatistics::GetTipBoostId() { return tipBoostId; }

void PuzzleGameStatistics::ClearTipBoostId() { tipBoostId = 0; }
