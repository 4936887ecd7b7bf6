#include "home/progress/QuestManager.h"
#include "config/ConfManager.h"
#include "home/progress/QuestDataForDay.h"
#include "home/progress/operations/QuestOperationInfoSheet.h"
#include "home/scene/regions/RegionManager.h"
#include "home/scene/regions/RegionRemodelData.h"
#include "player/OldSaveDataParser.h"
#include "player/UserInfoManager.h"

namespace {

Shared<const QuestOperationInfoData> PresetOf(const std::string& regionGUID, const FacilityRemodelData& facility) {
  auto operation = std::make_shared<QuestOperationInfoData>();
  operation->OperationId = "guestroom_d1_1_chngFloor_OnQuestStart";  // an arbitrary id, only used in logs
  operation->PStrings = {regionGUID + ":" + facility.FacilityGUID()};
  if (facility.IsInitialZeroStyle()) {
    operation->MethodName = "SetFacilityTrash";
  } else {
    operation->MethodName = "SetFacilityVisible";
    operation->PBools = std::vector{true};
  }
  QuestOperationInfoSheet::InitConflictKey(*operation);
  return operation;
}

}  // namespace

void QuestManager::InitUserData() {
  _questDataHolder.InitQuestFromUserData();
  _questDataHolder.InitOtherData();
}

void QuestManager::InitQuestOperations() {
  EnsurePieceScore();
  CollectPresetOperations();
  InitialOperationDatas = GetInitialOperationDatas();
  _isInited = true;
}

void QuestManager::CollectPresetOperations() {
  PresetOperationDatas.clear();
  if (!RegionManager::IsInstanceAlive()) return;
  for (Ref<Region> region : RegionManager::Instance()->RegionList) {
    Asset<RegionRemodelData> records = region->UsesRemodelData() ? RegionRemodelData::GetRemodelData(region) : nullptr;
    if (!records) continue;
    for (const auto& facility : records->RemodelDatas())
      if (facility->IsVisible()) PresetOperationDatas.push_back(PresetOf(region->GUID(), *facility));
  }
}

void QuestManager::InitAll() {
  if (_isInited) return;
  InitUserData();
  InitQuestOperations();
}

void QuestManager::ForceInitQuest() {
  _isInited = false;
  InitAll();
}

void QuestManager::ReloadQuestData(const Protocol::ProtoQuestData& message) {
  Data().OverwriteQuestData(message);
  _questDataHolder.InitOtherData();
}

std::vector<std::string> QuestManager::GetInitOperations() const {
  std::vector<std::string> ids;
  auto addFinished = [&](const std::vector<std::string>& quests) {
    for (const std::string& quest : quests) {
      ids.push_back(quest + "_OnQuestStart");
      ids.push_back(quest + "_OnQuestComplete");
    }
  };
  for (int day = 0; day < CurrentQuestDayIndex(); ++day)
    addFinished(_questDataHolder.QuestDayByDay.at(day)->AllQuestName);
  addFinished(_questDataHolder.QuestData.QuestFinished);
  for (const std::string& quest : _questDataHolder.QuestData.QuestProcessing) ids.push_back(quest + "_OnQuestStart");
  return ids;
}

QuestManager::Operations QuestManager::GetInitialOperationDatas() const {
  return ConfManager::Instance()->LoadQuestOperationInfoSheet()->GetOperationDataList(GetInitOperations(), true);
}

void QuestManager::CallInitQuestOperations() { QuestOperationInfoSheet::ExecuteOperations(InitialOperationDatas); }

Routine QuestManager::StepCallInitQuestOperations() {
  return QuestOperationInfoSheet::StepExecuteOperations(InitialOperationDatas);
}

bool QuestManager::DoEnterScene() {
  _wasListShown = false;
  OldSaveDataParser::RefundUnmatchedStarsAfterLastLevel();
  CheckDayPrize();
  return false;
}
