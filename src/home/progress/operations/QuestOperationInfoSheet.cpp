#include "home/progress/operations/QuestOperationInfoSheet.h"

#include "config/ConfManager.h"
#include "config/sheets/story/DayQuestInfoSheet.h"
#include "config/sheets/story/RemoveConflictingOperations.h"
#include "framework/timers/EnumerableFrameActionEx.h"
#include "home/progress/QuestManager.h"

void QuestOperationInfoSheet::Init() {
  for (const auto& row : DataArray) InitConflictKey(MutableRow(row));
}

RowGroup<QuestOperationInfoData> QuestOperationInfoSheet::GetQuestOperationInfoDataList(
    const std::string& OperationId) const {
  return Find(OperationId);
}

QuestOperationInfoSheet::Operations QuestOperationInfoSheet::PresetOperationInfoList() {
  return QuestManager::Instance()->PresetOperationDatas;
}

QuestOperationInfoSheet::Operations QuestOperationInfoSheet::mergeOperationInfoDataList(const Operations& operations) {
  return RemoveConflictingOperations(operations);
}

QuestOperationInfoSheet::Operations QuestOperationInfoSheet::GetOperationDataList(
    const std::vector<std::string>& operationIds, bool mergePreset) const {
  Operations operations = mergePreset ? PresetOperationInfoList() : Operations();
  for (const std::string& id : operationIds)
    if (auto rows = GetQuestOperationInfoDataList(id)) operations.insert(operations.end(), rows->begin(), rows->end());
  return mergeOperationInfoDataList(operations);
}

QuestOperationInfoSheet::Operations QuestOperationInfoSheet::GetOperationsByDay(const std::string& chapterId,
                                                                                int dayIndex) const {
  std::vector<std::string> ids;
  if (auto quests = ConfManager::Instance()->LoadDayQuestInfoSheet()->GetDayQuestInfoDataList(chapterId, dayIndex)) {
    for (const auto& quest : *quests) {
      ids.push_back(quest->QuestID + "_OnQuestStart");
      ids.push_back(quest->QuestID + "_OnQuestComplete");
    }
  }
  return GetOperationDataList(ids, false);
}

void QuestOperationInfoSheet::ExecuteOperationsByID(const std::string& operationId) const {
  ExecuteOperationsByIDs({operationId});
}

void QuestOperationInfoSheet::ExecuteOperationsByIDs(const std::vector<std::string>& operationIds) const {
  ExecuteOperations(GetOperationDataList(operationIds, false));
}

void QuestOperationInfoSheet::ExecuteOperationsByDay(const std::string& chapterId, int dayIndex) const {
  ExecuteOperations(GetOperationsByDay(chapterId, dayIndex));
}

void QuestOperationInfoSheet::ExecuteOperations(const Operations& operations) {
  for (const auto& operation : operations) ExecuteOperation(*operation);
}

Routine QuestOperationInfoSheet::StepExecuteOperations(Operations operations) {
  return EnumerableFrameActionEx::EnumerableFrameActionCo(
      std::move(operations), [](const auto& operation) { ExecuteOperation(*operation); }, {});
}
