#include "ui/tutorial/TutorialAction.h"

#include "content/scripts/LuaManager.h"
#include "engine/script/Scripts.h"
#include "framework/timers/FrameTimer.h"
#include "puzzle/elements/layers/SpliceUtility.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "puzzle/view/board/GamePuzzleBlock.h"
#include "ui/tutorial/TutorialBlackBoard.h"
#include "ui/tutorial/TutorialConfigString.h"

using Tessel::Lua::LuaManager;

namespace {

constexpr const char* HighLightPan = "PuzzleHighLightPan";

std::vector<int> IndicesIn(const ScriptTable& cells, int length) {
  std::vector<int> indices;
  for (int place = 1; place <= length; ++place) indices.push_back(cells.Get<int>(place));
  return indices;
}

PuzzleBlockInstance* FindCell(int index) {
  Ref<PuzzleSceneInstance> scene = PuzzleGameMain::PuzzleScene();
  PuzzleBlockInstance* cell = scene && scene->CurrentBoard() ? scene->CurrentBoard()->GetBlock(index) : nullptr;
  if (!cell) Log::Error("[Tutorial] there is no cell {}", index);
  return cell;
}

}  // namespace

TutorialAction TutorialAction::Create(const std::string& config, int tutorialId, int actionId) {
  const auto parsed = TutorialConfigString::Parse(config);
  TutorialAction action;
  action.TutorialID = tutorialId;
  action.ActionID = actionId;
  action._luaAction = ScriptGlobal<ScriptFunction>("TutorialAction.CreateInstance")
                          .Call(parsed.className, tutorialId, actionId, parsed.param)
                          .Get<ScriptTable>();
  if (!action._luaAction) throw std::invalid_argument("the scripts have no action " + config);
  return action;
}

void TutorialAction::Start() const { LuaManager::CallMethod(_luaAction, "StartAction"); }

bool TutorialAction::OnGameEvent(const GameTutorialEvent& e) const {
  auto* done = dynamic_cast<const GameTutorialActionFinishEvent*>(&e);
  if (done && done->TutorialID == TutorialID && done->ActionID == ActionID) return true;
  return LuaManager::CallMethod(_luaAction, "OnGameEvent", e).Get<bool>();
}

void TutorialAction::BroadCastActionDone(int tutorialId, int actionId, float waitTime) {
  auto raise = [=] { GameTutorialActionFinishEvent(tutorialId, actionId).Raise(); };
  if (waitTime <= 0) return raise();
  MarlowFramework::FrameTimer::Start(waitTime, raise);
}

void TutorialAction::SendTutorialEvent(TutorialEventEnum type) { GameTutorialEvent(type).Raise(); }

void TutorialAction::ShowNodeHighLight(const ScriptTable& cells, int length) {
  const std::vector<int> lit = IndicesIn(cells, length);
  const SpliceUtility::Check isLit = [&](PuzzleBlockInstance* cell) {
    return std::ranges::count(lit, cell->Index) > 0;
  };
  for (int index : lit)
    if (PuzzleBlockInstance* cell = FindCell(index)) SpliceUtility::Refresh(*cell, HighLightPan, isLit);
}

void TutorialAction::HideNodeHighLight() { SpliceUtility::Clear(HighLightPan); }

void TutorialAction::SetLimitedBlocks(const ScriptTable& cells, int length) {
  TutorialBlackBoard::AddLimitedBlocks(IndicesIn(cells, length));
}

void TutorialAction::ClearLimitedBlocks() { TutorialBlackBoard::ClearLimitedBlocks(); }

Vector3 TutorialAction::GetBlockPosition(int index) {
  PuzzleBlockInstance* cell = FindCell(index);
  return cell && cell->SceneBlock ? cell->SceneBlock->GetTransform()->Position() : Vector3();
}
