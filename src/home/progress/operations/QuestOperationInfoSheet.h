#pragma once
#include "config/RowSheet.h"

/// One change that a quest makes to the home. The fields with `Key` or `CK` in their name decide which operations
/// cancel each other; see RemoveConflictingOperations(). QuestOperationInfoSheet calculates these fields when it loads
/// the data.
class QuestOperationInfoData : public TamberUtils::CSVData {
 public:
  std::string OperationId;  // the quest's id and "_OnQuestStart" or "_OnQuestComplete"
  std::string MethodName;
  std::optional<std::vector<int>> PInts;
  std::optional<std::vector<float>> PFloats;
  std::optional<std::vector<bool>> PBools;
  std::vector<std::string> PStrings;
  std::string Comments;
  std::string ConflictKey;  // empty if the operation is invalid; such operations are skipped
  std::vector<std::string> ReplaceCK;
  std::vector<std::string> BothRemoveCK;
  std::vector<std::string> DiscardNewCK;
  bool NoConflictHandle = false;
};

/// The changes that quests make to the home. Lists of operations are merged before they are executed, so that
/// operations which are undone or replaced later are skipped.
class QuestOperationInfoSheet : public GroupedSheet<QuestOperationInfoData, &QuestOperationInfoData::OperationId> {
 public:
  using Operations = TamberUtils::Rows<QuestOperationInfoData>;
  static constexpr const char* CONFIG_PATH = "Config/Quest/QuestOperationInfo";
  QuestOperationInfoSheet() : GroupedSheet(CONFIG_PATH, 4) {}
  void Init() override;

  RowGroup<QuestOperationInfoData> GetQuestOperationInfoDataList(const std::string& OperationId) const;
  /// Returns the operations of all these ids in one list, without operations that contradict each other; see
  /// RemoveConflictingOperations(). If `mergePreset` is true, the list starts with the operations for the initial state
  /// of the home.
  Operations GetOperationDataList(const std::vector<std::string>& operationIds, bool mergePreset) const;
  Operations GetOperationsByDay(const std::string& chapterId, int dayIndex) const;
  PROPERTY static Operations PresetOperationInfoList();
  static Operations mergeOperationInfoDataList(const Operations& operations);
  /// Sets all conflict keys of the operation. If its method is unknown or a parameter is missing, logs an error and
  /// leaves the keys empty.
  static void InitConflictKey(QuestOperationInfoData& operation);
  // These functions calculate the four fields with `Key` or `CK` in their name. They ignore the field NoConflictHandle.
  static std::string GetConflictKey(const QuestOperationInfoData& operation);
  static std::vector<std::string> GetReplaceCK(const QuestOperationInfoData& operation);
  /// Returns the keys of earlier operations that this operation undoes. Both are skipped then.
  static std::vector<std::string> GetBothRemoveCK(const QuestOperationInfoData& operation);
  /// Returns keys. If an earlier operation has one of them, this operation is skipped.
  static std::vector<std::string> GetDiscardNewCK(const QuestOperationInfoData& operation);

  void ExecuteOperationsByID(const std::string& operationId) const;
  void ExecuteOperationsByIDs(const std::vector<std::string>& operationIds) const;
  void ExecuteOperationsByDay(const std::string& chapterId, int dayIndex) const;
  static void ExecuteOperations(const Operations& operations);
  /// Executes the operations over several frames, so that the game doesn't freeze.
  static Routine StepExecuteOperations(Operations operations);
  static void ExecuteOperation(const QuestOperationInfoData& operation);
};
