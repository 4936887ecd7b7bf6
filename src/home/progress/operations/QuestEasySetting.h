#pragma once
#include "home/progress/operations/QuestOperationInfoSheet.h"

/// Contains quest operations (changes to the home) while designers edit them in a scene. The game doesn't read it.
class QuestEasySetting : public Component {
 public:
  struct OperationDataList {
    std::string OperationId;
    std::vector<QuestOperationInfoData> OperationDatas;
  };
  struct QuestBasedOperationData {
    std::string QuestId;
    OperationDataList QuestStart;
    OperationDataList QuestComplete;
  };
  struct DayBasedOperationData {
    int DayIndex = 0;
    std::vector<QuestBasedOperationData> DataList;
  };
  struct ChapterBasedOperationData {
    std::string ChapterId;
    std::vector<DayBasedOperationData> DataList;
  };

  OperationDataList TestDataList;
  std::vector<OperationDataList> OtherOperationList;  // operations that don't belong to a quest
  std::vector<ChapterBasedOperationData> ChapterBasedDataList;

 protected:
  void OnEnabled() override;
};
