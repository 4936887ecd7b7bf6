#include <benchmark/benchmark.h>

#include "OwnFolder.h"
#include "config/ConfManager.h"
#include "config/sheets/story/DayQuestInfoSheet.h"
#include "home/progress/QuestDataForDay.h"
#include "home/progress/QuestManager.h"
#include "home/progress/operations/QuestOperationInfoSheet.h"
#include "player/UserInfoManager.h"

namespace {

/// A player after `days` days of the story. Each day has 25 quests, and each quest makes 10 changes to the home.
class LongStory {
 public:
  explicit LongStory(int days) {
    Application::Start({.persistentFolder = _folder.path, .packageFolder = OwnFolder::BuiltPackage()});
    ClearSheets<DayBaseInfoSheet, DayQuestInfoSheet, QuestBaseInfoSheet, QuestOperationInfoSheet>();
    for (int day = 0; day <= days; ++day) {
      auto row = Add<DayBaseInfoSheet, DayBaseInfoData>(JoinKey("CH_Guestroom", day));
      row->ChapterID = "CH_Guestroom";
      row->DayIndex = day;
      for (int quest = 0; quest < 25; ++quest) AddQuest(day, quest);
    }
    Tessel::Construct::UserInfoManager::Instance()->Info.Day = days;
    QuestManager::Instance()->InitUserData();
  }
  ~LongStory() { Application::End(); }

 private:
  template <class... Sheets>
  static void ClearSheets() {
    const auto clear = [](auto sheet) { sheet->DataArray.clear(), sheet->DataDict = {}; };
    (clear(ConfManager::Instance()->LoadCSVSheet<Sheets>()), ...);
  }
  template <class Sheet, class Row>
  static std::shared_ptr<Row> Add(const std::string& key) {
    auto sheet = ConfManager::Instance()->LoadCSVSheet<Sheet>();
    auto row = std::make_shared<Row>();
    sheet->DataArray.push_back(row);
    auto& place = sheet->DataDict[key];
    if constexpr (std::is_same_v<decltype(place), RowGroup<Row>&>) {
      if (!place) place = std::make_shared<TamberUtils::Rows<Row>>();
      place->push_back(row);
    } else {
      place = row;
    }
    return row;
  }

  static void AddQuest(int day, int number) {
    const std::string id = JoinKey(day, number);
    auto listed = Add<DayQuestInfoSheet, DayQuestInfoData>(JoinKey("CH_Guestroom", day));
    listed->ChapterID = "CH_Guestroom";
    listed->DayIndex = day;
    listed->QuestID = id;
    auto quest = Add<QuestBaseInfoSheet, QuestBaseInfoData>(id);
    quest->QuestId = id;
    quest->StarCount = 1;
    if (number > 0) quest->RequireQuestID = {JoinKey(day, number - 1)};
    for (int at = 0; at < 10; ++at) {
      auto operation = Add<QuestOperationInfoSheet, QuestOperationInfoData>(id + "_OnQuestComplete");
      operation->MethodName = number % 2 ? "SetFacilityNew" : "SetFacilityTrash";
      operation->PStrings = {Format("Room{0}:thing{1}", day, number / 2 * 10 + at)};
      QuestOperationInfoSheet::InitConflictKey(*operation);
    }
  }

  OwnFolder _folder;
};

// 60 days should take at most fifteen times as long as 6 days.
void MergeQuestOperations(benchmark::State& state) {
  const int days = static_cast<int>(state.range(0));
  LongStory story(days);
  size_t merged = 0;
  for (auto _ : state) merged = QuestManager::Instance()->GetInitialOperationDatas().size();
  state.counters["before"] = days * 250;
  state.counters["after"] = static_cast<double>(merged);
}
BENCHMARK(MergeQuestOperations)->Arg(6)->Arg(60);

void RepairTheSave(benchmark::State& state) {
  LongStory story(static_cast<int>(state.range(0)));
  for (auto _ : state) QuestManager::Instance()->InitUserData();
}
BENCHMARK(RepairTheSave)->Arg(6)->Arg(60);

}  // namespace
