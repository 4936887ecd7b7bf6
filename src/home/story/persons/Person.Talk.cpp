#include "home/story/persons/Person.h"
#include "config/ConfManager.h"
#include "config/sheets/home/PersonClickReactionSheet.h"
#include "engine/world/Collider.h"
#include "framework/timers/TimerUtility.h"
#include "home/scene/ConstructManager.h"
#include "home/scene/camera/UIDraggableCamera.h"
#include "home/story/animation/PersonAnimationHelper.h"
#include "home/story/drawables/DrawableObject.h"
#include "home/story/persons/PersonManager.h"
#include "ui/TranslateManager.h"

namespace Tessel::Construct {
namespace {

constexpr float AnswerSeconds = 2;
constexpr float SecondTapSeconds = 0.3f;

/// The person walks on until they don't overlap any other person. Then they look at the camera, unless another
/// screenplay has started with them in the meantime.
Routine LookAtCameraWhenClearOfOthers(Ref<Person> person) {
  const auto isWalking = [&] { return person->WalkDestination() != person->GetTransform()->Position(); };
  while (person && isWalking() && person->OverlapsAnotherPerson()) co_await NextFrame();
  if (person && !person->CurrentActorController()) person->LookAtCamera(AnswerSeconds);
}

bool IsTappedWildly() { return ConstructManager::Instance()->GetHighFreqClickCount() >= 3; }

}  // namespace

void Person::ShowTalk(const std::string& text, bool isAutoDestroy, Callback<void()> onTalkComplete,
                      float autoCloseTime) {
  if (IsTappedWildly() || !IsVisible()) return onTalkComplete();
  _isCurrentTalkHighFreq = false;
  _comicTalkContent.reset();
  ConstructManager::Instance()->PanelConstructPersonTalk(text, this, onTalkComplete, isAutoDestroy, autoCloseTime);
}

void Person::ShowFreqClickTalk(const std::string& text) {
  if (!IsVisible()) return;
  TurnToCameraIfBackShown();
  _isCurrentTalkHighFreq = true;
  _comicTalkContent.reset();
  ConstructManager::Instance()->PanelConstructPersonTalk(text, this, {}, true, AnswerSeconds);
}

void Person::ShowComicTalk(const std::string& text) {
  if (text == _comicTalkContent || !IsVisible()) return;
  if (text.empty())
    ConstructManager::Instance()->PanelConstructHideTalk(TransTalkPoint);
  else
    ConstructManager::Instance()->PanelConstructPersonTalk(text, this, {}, false, AnswerSeconds);
  _comicTalkContent = text;
}

void Person::StopComicTalk() {
  _comicTalkContent.reset();
  ConstructManager::Instance()->PanelConstructHideTalk(TransTalkPoint);
}

void Person::HideTalk() {
  if (!_isCurrentTalkHighFreq || !IsTappedWildly())
    ConstructManager::Instance()->PanelConstructHideTalk(TransTalkPoint);
}

// ---- Taps.

void Person::SetColliderAvailable(bool pIsAvailable) {
  _takesTaps = pIsAvailable;
  UpdateColliderEnabled();
}

void Person::UpdateColliderEnabled() {
  if (Ref<Collider> collider = Object()->Get<Collider>()) collider->SetEnabled(_takesTaps && IsVisible());
}

void Person::OnClick() {
  const Ref<ConstructManager> home = ConstructManager::Instance();
  home->DoWhileClick();
  const int taps = home->GetHighFreqClickCount();
  const std::string timer = "ClickTalkPop_" + PersonId();
  if (taps == 1) {
    TimerUtility::Instance()->AddDelay(timer, SecondTapSeconds, [this] { AnswerSingleTap(); }, Object());
    return;
  }
  if (taps == 2) {
    TimerUtility::Instance()->Cancel(timer);
    if (StopScreenplay()) StartRoutine(LookAtCameraWhenClearOfOthers(this));
  }
  home->ShowHighFrequenceClickText(taps);
}

bool Person::OverlapsAnotherPerson() const {
  return std::ranges::any_of(PersonManager::Instance()->AllPerson, [this](const Ref<Person>& other) {
    if (!other || other.Get() == this || !other->IsVisible()) return false;
    return (ToFloor(other->GetTransform()->Position()) - ToFloor(GetTransform()->Position())).Length() < BodyWidth;
  });
}

void Person::OnPress(bool isPressed) {
  if (Ref<UIDraggableCamera> camera = ConstructManager::Instance()->DraggableCamera()) camera->Press(isPressed);
}

void Person::OnDrag(Vector2 delta) {
  if (Ref<UIDraggableCamera> camera = ConstructManager::Instance()->DraggableCamera()) camera->Drag(delta);
}

void Person::AnswerSingleTap() {
  auto row = ConfManager::Instance()->LoadPersonClickReactionSheet()->GetPersonClickReactionData(CurrentAnimation());
  if (!row) return;
  TurnToCameraIfBackShown();
  ShowTalk(TranslateManager::Instance()->Translate(row->TalkText), true, {}, AnswerSeconds);
}

/// If the player sees the person's back, turns them to the camera. Only idle persons turn; others continue what they
/// are doing.
void Person::TurnToCameraIfBackShown() {
  const bool showsBack = GetForwardDirection().y > 0;
  if (showsBack && CurrentAnimation() == PersonAnimationHelper::IDLE_ANIM)
    SetBodyDegree(LookAtCameraDegree[NearestLookAtCameraIndex()], false, false);
}

size_t Person::NearestLookAtCameraIndex() const {
  const float facing = drawableObject ? drawableObject->CurrentBodyDegree() : 0;
  const auto nearest = std::ranges::min_element(LookAtCameraDegree, {},
                                                [&](float degree) { return std::abs(DeltaAngle(facing, degree)); });
  return nearest - LookAtCameraDegree.begin();
}

void Person::LookAtCamera(float time, Callback<void()> OnComplete) {
  const size_t nearest = NearestLookAtCameraIndex();
  StopMove();
  _currentLookCameraAnimation = LookAtCameraAnimation.at(nearest);
  PlayAnimation(_currentLookCameraAnimation);
  SetBodyDegree(LookAtCameraDegree[nearest], false, false);

  const std::string timer = "StopLookCamera_" + PersonId();
  auto end = [this, OnComplete] {
    if (IsAnimationPlaying(_currentLookCameraAnimation)) PlayAnimation(PersonAnimationHelper::IDLE_ANIM);
    OnComplete();
  };
  TimerUtility::Instance()->Cancel(timer);
  TimerUtility::Instance()->AddDelay(timer, time, end, Object());
}

}  // namespace Tessel::Construct
