#include "home/story/actions/TalkActions.h"

#include "config/ConfManager.h"
#include "config/sheets/story/ComicBaseInfoSheet.h"
#include "content/scripts/LuaBehaviour.h"
#include "content/scripts/LuaManager.h"
#include "home/scene/ConstructManager.h"
#include "home/scene/ConstructUtility.h"
#include "home/story/persons/Person.h"

namespace {

float Between(float one, float other) { return Random::Float(std::min(one, other), std::max(one, other)); }

bool HasComic(const std::string& comicId) {
  const auto pages = ConfManager::Instance()->LoadComicBaseInfoSheet()->GetComicBaseInfoDataList(comicId);
  if (pages && !pages->empty()) return true;
  ConstructUtility::ImportentError("Can NOT Load Conf by ComicId [" + comicId + "]");
  return false;
}

}  // namespace

void ActorShowText::Enter() {
  _isHidden = false;
  ActorAction::Enter();
  if (HideEventTrigger.empty()) return;
  ListenOnce(HideEventTrigger, {this, &ActorShowText::HideText});
  WatchScreenplayEnd();
}

void ActorShowText::Act(Ref<Person> person) {
  const auto text = TextArray.empty() ? std::nullopt : std::optional(RandomChoice(TextArray));
  After("ActorShowTalk_", Between(DelayMin, DelayMax),
        [action = Ref(this), person, text, closes = HideEventTrigger.empty(), seconds = AutoCloseTime,
         finish = Finisher()] {
          // If the action was destroyed, only show a text that closes by itself. Any other text would stay open,
          // because nothing listens to the event that hides it.
          const bool isHidden = action ? action->_isHidden : !closes;
          if (!text || isHidden) return finish();
          person->ShowTalk(*text, closes, finish, seconds);
        });
  FinishIf(IsFastFinish);
}

void ActorShowText::HideText() {
  _isHidden = true;
  if (_person) _person->HideTalk();
}

void ActorHideText::Act(Ref<Person> person) {
  After("ActorHideTalk_", Between(DelayMin, DelayMax), [person, finish = Finisher()] {
    person->HideTalk();
    finish();
  });
  FinishIf(IsFastFinish);
}

void ActorShowComic::Enter() {
  if (!HasComic(ComicId)) return Finish();
  const auto onEnd = [action = Ref(this), finish = Finisher()](std::string) {
    finish();
    if (action) action->UnwatchScreenplayEnd();
  };
  WatchScreenplayEnd();
  _panel = ConstructManager::Instance()->ShowComic(ComicId, onEnd, ScreenplayName());
  FinishIf(IsFastFinish);
}

void ActorShowComic::OnScreenplayEnd(bool) {
  using namespace Tessel::Lua;
  if (_panel) LuaManager::CallMethod(_panel->Object()->Get<LuaBehaviour>()->GetLuaInstance(), "OnSkipBtnClick");
}

void ActorShowComicEx::Enter() {
  if (!HasComic(ComicId)) return Finish();
  ConstructManager::Instance()->ShowComic(
      ComicId, [finish = Finisher()](std::string) { finish(); }, ScreenplayName(), ComicHeight);
  FinishIf(IsFastFinish);
}

void WaitForComicOver::Enter() { Step(); }

void WaitForComicOver::Step() { FinishIf(!ConstructManager::Instance()->IsComicProcessing()); }
