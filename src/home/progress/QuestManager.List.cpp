#include "home/progress/QuestManager.h"
#include "config/ConfManager.h"
#include "config/sheets/KeyValueInfoSheet.h"
#include "config/sheets/story/QuestBaseInfoSheet.h"
#include "content/scripts/LuaManager.h"
#include "engine/core/objects/Scenes.h"
#include "framework/timers/FrameTimer.h"
#include "home/scene/ConstructManager.h"
#include "home/story/screenplays/ScreenplayManager.h"
#include "player/UserInfoManager.h"
#include "puzzle/view/TimeConfiguration.h"
#include "ui/panels/PopPanelManager.h"
#include "ui/tutorial/TutorialManager.h"

using Tessel::Lua::LuaManager;

namespace {

constexpr int LastLevelWithoutPanel = 2;
constexpr float ALook = 0.3f;  // between two, whether the list may come
constexpr int MostLooks = 5;

/// Who speaks of the level gets time for his sentence, which the list would cover.
void OpenListBehindTalk(const std::string& home, int looks) {
  if (Scenes::Active() != home) return;  // a restart may come between
  if (looks > 0 && !ScreenplayManager::Instance()->ActorControllerList.empty()) {
    MarlowFramework::FrameTimer::Start(ALook, [home, looks] { OpenListBehindTalk(home, looks - 1); });
    return;
  }
  QuestManager::Instance()->AutoOpenQuestPanel(true);
}

}  // namespace

const std::vector<QuestStat>& QuestManager::CheckQuestStat() {
  auto quests = ConfManager::Instance()->LoadQuestBaseInfoSheet();
  std::optional<uint8_t> keptPlace;
  std::string keptChain;
  for (QuestStat& stat : Data().QuestStatList) {
    auto quest = quests->GetQuestBaseInfoData(stat.QuestID);
    if (!quest || !IsQuestFinished(stat.QuestID)) continue;
    stat.IsDestroying = true;
    stat.ChainQuestFinishIndex = GetChainQuestFinishCount(quest->ChainId);
    if (IsMainTask(quest->ChainId) && !IsMainTaskOk(quest->ChainId)) {
      keptPlace = stat.NewIndex;
      keptChain = quest->ChainId;
    }
  }

  uint8_t next = 0;
  for (QuestStat& stat : Data().QuestStatList) {
    auto quest = quests->GetQuestBaseInfoData(stat.QuestID);
    if (!quest || stat.IsDestroying || IsMainTask(stat.QuestID)) continue;
    if (keptPlace && quest->ChainId == keptChain) {
      stat.NewIndex = *keptPlace;
      continue;
    }
    if (next == keptPlace) ++next;
    stat.NewIndex = next++;
  }
  return Data().QuestStatList;
}

void QuestManager::OnQuestStatFinish() {
  std::vector<QuestStat>& list = Data().QuestStatList;
  std::erase_if(list, [](const QuestStat& stat) { return stat.IsDestroying; });
  for (QuestStat& stat : list) stat.IsShowing = true;
  SortStable(list, [](const QuestStat& a, const QuestStat& b) { return a.NewIndex < b.NewIndex; });
  SetDayProgressRender(DayProgressLogic());
  SaveData(false);
}

void QuestManager::OnQuestStatFinish_Bonus() { OnQuestStatFinish(); }

bool QuestManager::CheckAutoOpenQuestPanel() {
  const PuzzleResultToConstruct& result = ConstructManager::Instance()->PuzzleResult();
  if (!result.IsSuccess || !result.LastLevelFromAct.empty()) return false;
  auto player = Tessel::Construct::UserInfoManager::Instance();
  if (player->Info.Level() <= LastLevelWithoutPanel || TutorialManager::IsTutorialRunning()) return false;
  auto endQuest = ConfManager::Instance()->LoadKeyValueInfoSheet()->GetString("AutoOpenQuestPanelEndQuestId");
  if ((endQuest && player->GetQuestFinished(*endQuest)) || !CheckAutoOpenQuestPanelCDTime()) return false;

  LuaManager::SetBarStatusAccordingToUIAppearance(true, false);
  MarlowFramework::FrameTimer::Start(TimeConfiguration::Instance()->AutoOpenQuestPanelDelayTime,
                                     [home = Scenes::Active()] { OpenListBehindTalk(home, MostLooks); });
  return true;
}

bool QuestManager::CheckAutoOpenQuestPanelCDTime() const { return true; }

void QuestManager::AutoOpenQuestPanel(bool showClickTip) {
  ScriptTable data = LuaManager::NewTable();
  data.Set("ShowClickTip", showClickTip);
  data.Set("OnFinish", Callback<void()>([] {
             LuaManager::SetBarStatusAccordingToUIAppearance(false, true);
             PopPanelManager::Instance()->ShowNextPanel();
           }));
  LuaManager::OpenLuaPanel("PanelNewQuest", data);
}
