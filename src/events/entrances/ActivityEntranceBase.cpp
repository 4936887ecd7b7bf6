#include "events/entrances/ActivityEntranceBase.h"

#include "content/scripts/LuaManager.h"
#include "engine/ui/Control.h"
#include "engine/ui/TextGraphic.h"
#include "events/entrances/ActivityEntranceManagerContainer.h"

void ActivityEntranceBase::OnInit(const std::string& entranceId, std::optional<float> confNextWakeTimeInterval,
                                  Callback<bool()> condition) {
  EntranceId = entranceId;
  NextWakeTimeInterval = confNextWakeTimeInterval;
  Condition = std::move(condition);
  if (IconButton) IconButton->Clicked.Add({this, &ActivityEntranceBase::OnIconClick});
  OnShow();
  OnWakeUp();
  // NextWakeTime counts the seconds since the last call of OnWakeUp(). Begin with a whole interval, so that the first
  // tick calls it again.
  if (NextWakeTimeInterval) NextWakeTime = *NextWakeTimeInterval;
}

void ActivityEntranceBase::OnShow() {
  OnProcessTime();
  Object()->SetActive(true);
}

void ActivityEntranceBase::OnClose() { Object()->Destroy(); }

void ActivityEntranceBase::CloseSelf() { ActivityEntranceManagerContainer::Instance()->CloseEntrance(EntranceId); }

bool ActivityEntranceBase::CanUiClick() const { return Tessel::Lua::LuaManager::CanClick(); }

bool ActivityEntranceBase::CheckWake(float tickTime) {
  if (!Condition || !Condition()) return true;
  if (!NextWakeTimeInterval) return false;
  NextWakeTime += tickTime;
  if (NextWakeTime > *NextWakeTimeInterval) {
    NextWakeTime -= *NextWakeTimeInterval;
    OnWakeUp();
  }
  return false;
}

void ActivityEntranceCallbackEntity::OnCallbackInit(Callback<void()> onClickAction,
                                                    Callback<void(Ref<RichText>)> onProcessTimeAction) {
  _onClickAction = std::move(onClickAction);
  _onProcessTimeAction = std::move(onProcessTimeAction);
  OnProcessTime();  // sets the text at once, because the icon is already visible
}

void ActivityEntranceCallbackEntity::OnProcessTime() {
  if (CountDownText && _onProcessTimeAction) _onProcessTimeAction(CountDownText);
}

void ActivityEntranceCallbackEntity::OnIconClick() { _onClickAction(); }
