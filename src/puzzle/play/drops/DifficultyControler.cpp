#include "puzzle/play/drops/DifficultyControler.h"

#include "config/ConfManager.h"
#include "config/sheets/MatchDifficultControlSheet.h"
#include "framework/collections/SortAlgorithm.h"
#include "player/UserInfoManager.h"
#include "puzzle/play/bonus/PuzzleBoostManager.h"
#include "puzzle/play/run/PuzzleGameMain.h"

using MarlowFramework::TesselRandom;
using Tessel::Construct::UserInfoManager;

namespace {

constexpr float WeightScale = 10000;

int FailedAttempts() { return UserInfoManager::Instance()->Info.FailedTime; }

}  // namespace

bool DifficultyControler::ReachedControl(const LevelData::DifficultyControler& controler, int failedTime) {
  if (!controler.On || failedTime < controler.FailedTime) return false;
  return controler.CDTime < 1 || (failedTime - controler.FailedTime) % controler.CDTime == 0;
}

LevelData::InitSet DifficultyControler::GetControlInitSet(const LevelData::InitSet& initSet,
                                                          const LevelData::DropControl& control, int failedTime) {
  if (!ReachedControl(control.Controler, failedTime)) return initSet;
  LevelData::InitSet helped = initSet.DeepColone();
  ReSetDropProp(helped.List, control.DropControlList);
  return helped;
}

void DifficultyControler::ReSetDropProp(std::vector<LevelData::DropProp>& list, const std::vector<float>& controlList) {
  SortAlgorithm::Shuffle(list);
  size_t fixed = std::min(list.size(), controlList.size());
  auto others = std::span(list).subspan(fixed);

  float given = 0, othersWeight = 0;
  for (float share : controlList) given += share;
  for (const auto& entry : others) othersWeight += entry.ForceWeight;

  if (othersWeight > 0)
    for (auto& entry : others) entry.ForceWeight = entry.ForceWeight / othersWeight * (1 - given) * WeightScale;
  for (size_t at = 0; at < fixed; ++at) list[at].ForceWeight = controlList[at] * WeightScale;
}

std::vector<NodeType> DifficultyControler::GetLevelControlItemTypes(const LevelData::ItemControl& control, bool, int) {
  return {GetControlItemType(control, FailedAttempts())};
}

NodeType DifficultyControler::GetControlItemType(const LevelData::ItemControl& control, int failedTime) {
  if (!ReachedControl(control.Controler, failedTime)) return NodeType::None;
  float total = 0;
  for (const auto& item : control.ItemControlList) total += item.Weight;
  float rest = TesselRandom::Range(0.f, total);
  for (const auto& item : control.ItemControlList)
    if ((rest -= item.Weight) < 0) return item.ItemType;
  return NodeType::None;
}

std::vector<NodeType> DifficultyControler::GetCommonControlItemTypes(const LevelData::ItemControl&, bool useCommon,
                                                                     int limit) {
  if (!ShouldUseItemControl(useCommon, limit)) return {NodeType::None};
  int playerType = static_cast<int>(UserInfoManager::Instance()->GetPlayerType());
  auto sheet = ConfManager::Instance()->LoadMatchDifficultControlConfigSheet();
  auto row = sheet->GetDifficultControlConfig(playerType, FailedAttempts());
  return row ? GetControlItemTypes(*row) : std::vector{NodeType::None};
}

bool DifficultyControler::ShouldUseItemControl(bool useCommon, int limit) {
  if (!useCommon || PuzzleBoostManager::sBoost != 0 || PuzzleGameMain::Instance()->HasUsedBoost()) return false;
  Ref<UserInfoManager> player = UserInfoManager::Instance();
  return player->ItemAllCount() + player->ItemLineAreaCount() < limit;
}

std::vector<NodeType> DifficultyControler::GetControlItemTypes(const MatchDifficultControlData& row) {
  int rest = TesselRandom::Range(0, 100), count = 0;
  for (int percent : row.Probs.value_or(std::vector<int>())) {
    ++count;
    if ((rest -= percent) < 0) return GetControlItemTypes(row, count);
  }
  return {NodeType::None};
}

std::vector<NodeType> DifficultyControler::GetControlItemTypes(const MatchDifficultControlData& row, int count) {
  const std::pair<NodeType, int> weights[] = {{NodeType::All, row.AllProb},
                                              {NodeType::HV1, row.LineProb},
                                              {NodeType::Cross, row.CrossProb},
                                              {NodeType::Area3, row.AreaProb}};
  std::vector<NodeType> items;
  for (int drawn = 0; drawn < count; ++drawn) {
    int rest = TesselRandom::Range(0, row.AllProb + row.LineProb + row.CrossProb + row.AreaProb);
    auto found = std::ranges::find_if(weights, [&](const auto& item) { return (rest -= item.second) < 0; });
    if (found != std::end(weights)) items.push_back(found->first);
  }
  return items;
}

int DifficultyControler::GetPlaneDifficultID(const LevelData::PlaneControl& control) {
  const auto& [on, from, period] = control.Controler;
  int failures = FailedAttempts();
  if (!on || failures < from) return -1;
  int step = period > 0 ? (failures - from) / period : 0;
  return std::min(step, static_cast<int>(control.PlaneIDList.size()) - 1);
}
