#include "ui/tutorial/TutorialManager.h"

#include "Measured.h"
#include "engine/script/Scripts.h"
#include "net/GameSetting.h"
#include "player/UserInfoManager.h"
#include "puzzle/play/input/GameTutorialEvent.h"

// Each match on the board raises an event, and the tutorials that are waiting check it. Measures this event. The
// argument is the number of waiting tutorials.

namespace {

constexpr int Tutorials = 20;
constexpr const char* Sheet = R"lua(
  local records = {}
  for id = 1, 20 do
    records[id] = '{ "ID": ' .. id .. ', "IsMainTutorial": true, '
      .. '"Conditions": ["Event()", "Level()"], "Actions": ["Say()"] }'
  end
  Override("ConfManager.GetSheetContent", function() return "[" .. table.concat(records, ",") .. "]" end)
  local condition = { CheckCondition = function(_, e)
    Calls = Calls + 1
    return e.TutorialEventType == TutorialEventEnum.EnterPuzzleGame
  end }
  TutorialCondition = { CreateInstance = function() return condition end }
  TutorialAction = { CreateInstance = function() return {} end }
  Calls = 0)lua";

void MatchWhileTutorialsWait(benchmark::State& state) {
  Measured measured(state);
  RunScript(Sheet, "sheet");
  GameSetting::Instance()->EnableTutorial = true;
  auto& finished = Tessel::Construct::UserInfoManager::Instance()->Info.FinishedTutorial.emplace();
  for (int id = Tutorials; id > state.range(0); --id) finished.push_back(id);
  TutorialManager::Instance()->Touch();
  GameTutorialPopEvent::Instance.Raise();
  state.counters["script calls"] = ScriptGlobal<int>("Calls");
  measured.Run([] { GameTutorialPopEvent::Instance.Raise(); });
  RunScript("TutorialCondition, TutorialAction = nil Override('ConfManager.GetSheetContent', nil)", "sheet");
}
BENCHMARK(MatchWhileTutorialsWait)->Arg(0)->Arg(Tutorials);

}  // namespace
