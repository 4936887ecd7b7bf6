// Creates the commands that open a stage, and the commands that let a stage appear on the map.
#include "events/trip/map/HawaiiTripStage.h"
#include "config/sheets/events/HawaiiTripStageInfoSheet.h"
#include "engine/files/text/Text.h"
#include "events/trip/HawaiiTripCommands.h"

namespace {

class List {
 public:
  template <class Command, class... A>
  void Add(A... arguments) {
    commands.push_back(std::make_shared<Command>(std::move(arguments)...));
  }
  void Tell(const std::string& story, bool isFast) {
    if (!story.empty()) Add<PlayStoryCommand>(story, isFast);
  }

  std::vector<Shared<HawaiiTripCommand>> commands;
};

}  // namespace

std::vector<Shared<HawaiiTripCommand>> HawaiiTripStage::GenCommandsWhenStageUnlocked(bool& isFast) const {
  const auto row = HawaiiTripManager::Conf()->GetHawaiiTripStageInfoData(_stageIndex);
  if (!row) return {};
  List list;
  list.Tell(row->OPStory, isFast);
  list.Tell(row->tutorial, isFast);
  if (row->ZoneId >= 0) list.Add<UnlockZoneCommand>(row->ZoneId, isFast);
  for (const std::string& part : Split(row->ElementIDs, '|'))
    if (const int element = TryParse<int>(part).value_or(-1); element >= 0)
      list.Add<UnlockElementsCommand>(element, isFast);
  list.Add<UnlockStageCommand>(_stageIndex, isFast);
  if (!HawaiiTripManager::Instance()->CheckBonusNodeRewarded(row->BonusNodeId)) {
    isFast = false;
    list.Add<MoveCarToBonusCommand>(row->BonusNodeId, false, false);
    list.Add<GetBonusCommand>(_stageIndex, false);
  }
  list.Add<CarMovingSayCommand>(_stageIndex, isFast);
  list.Add<MoveCarCommand>(_stageIndex, isFast, false);
  list.Tell(row->EndStory, isFast);
  return std::move(list.commands);
}

std::vector<Shared<HawaiiTripCommand>> HawaiiTripStage::GenCommandsAtStageSlowStarts(bool isFast) const {
  const auto row = HawaiiTripManager::Conf()->GetHawaiiTripStageInfoData(_stageIndex);
  if (!row) return {};
  List list;
  if (row->BonusNodeId >= 0) list.Add<AppearBonusCommand>(_stageIndex, isFast);
  list.Add<AppearStageCommand>(_stageIndex, isFast);
  return std::move(list.commands);
}
