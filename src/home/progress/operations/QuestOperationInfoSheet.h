#pragma once
#include "config/RowSheet.h"

/// One change to the home. The keys are worked out by the sheet; see MergeByConflictKeys.
class QuestOperationInfoData : public TamberUtils::CSVData {
 public:
  std::string OperationId;  // a quest with "_OnQuestStart" or "_OnQuestComplete"
  std::string MethodName;
  std::optional<std::vector<int>> PInts;
  std::optional<std::vector<float>> PFloats;
  std::optional<std::vector<bool>> PBools;
  std::vector<std::string> PStrings;
  std::string Comments;
  std::string ConflictKey;  // empty for a row that cannot run: whoever reads a list skips it
  std::vector<std::string> ReplaceCK;
  std::vector<std::string> BothRemoveCK;
  std::vector<std::string> DiscardNewCK;
  bool NoConflictHandle = false;
};

/// What quests do to the home. A list is merged before it runs, so that each thing gets only its net change.
class QuestOperationInfoSheet : public GroupedSheet<QuestOperationInfoData, &QuestOperationInfoData::OperationId> {
 public:
  using Operations = TamberUtils::Rows<QuestOperationInfoData>;
  static constexpr const char* CONFIG_PATH = "Config/Quest/QuestOperationInfo";
  QuestOperationInfoSheet() : GroupedSheet(CONFIG_PATH, 4) {}
  void Init() override;

  RowGroup<QuestOperationInfoData> GetQuestOperationInfoDataList(const std::string& OperationId) const;
  /// Merged; with mergePreset behind what stands in the home from the start.
  Operations GetOperationDataList(const std::vector<std::string>& operationIds, bool mergePreset) const;
  Operations GetOperationsByDay(const std::string& chapterId, int dayIndex) const;
  PROPERTY static Operations PresetOperationInfoList();
  static Operations mergeOperationInfoDataList(const Operations& operations);
  /// Gives the row all its keys; none, with a log line, when its method is unknown or a parameter is missing.
  static void InitConflictKey(QuestOperationInfoData& operation);
  // One kind of them, as its method has it.
  static std::string GetConflictKey(const QuestOperationInfoData& operation);
  static std::vector<std::string> GetReplaceCK(const QuestOperationInfoData& operation);
  static std::vector<std::string> GetBothRemoveCK(const QuestOperationInfoData& operation);
  static std::vector<std::string> GetDiscardNewCK(const QuestOperationInfoData& operation);

  void ExecuteOperationsByID(const std::string& operationId) const;
  void ExecuteOperationsByIDs(const std::vector<std::string>& operationIds) const;
  void ExecuteOperationsByDay(const std::string& chapterId, int dayIndex) const;
  static void ExecuteOperations(const Operations& operations);
  static Routine StepExecuteOperations(Operations operations);
  static void ExecuteOperation(const QuestOperationInfoData& operation);
};
