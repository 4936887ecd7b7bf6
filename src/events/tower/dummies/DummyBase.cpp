#include "events/tower/dummies/DummyBase.h"

#include "config/sheets/events/PocketDummyInfoSheet.h"
#include "config/sheets/events/PocketStInfoSheet.h"
#include "engine/core/time/Clock.h"
#include "engine/motion/skeletons/SkeletonImage.h"
#include "engine/motion/tweens/Tweens.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Pointers.h"
#include "events/tower/PocketBuildingActivity.h"
#include "events/tower/PocketBuildingUtil.h"
#include "events/tower/dummies/DummyStates.h"
#include "events/tower/dummies/DummyTalkLock.h"
#include "framework/collections/ListUtility.h"

DummyBase::DummyBase() : _dummyState(&DummyStateNull::Ins) {}

void DummyBase::OnWake() {
  Spine->Initialise(false);
  PlaceAt(Random::Float(-WalkZoneWidth, WalkZoneWidth));
}

void DummyBase::Init(int index, Ref<DummyTalkLock> talkLock) {
  DummyIndex = index;
  _talkLock = talkLock;
  SwitchNextState();
}

void DummyBase::OnFrame() {
  if (IsFadedIn() && WasPressedThisFrame()) SelfHitAction();
  _dummyState->OnState(*this);
}

// ---- States

void DummyBase::Enter(const DummyStateBase& state) {
  _dummyState = &state;
  state.OnEnter(*this);
}

void DummyBase::SwitchNextState() {
  _dummyState->OnExit(*this);  // must come first: the next state may need the talk lock that this state holds
  Enter(_dummyState->GetNextState(*this));
}

void DummyBase::SwitchHideState() {
  if (_dummyState == &DummyStateFadeOut::Ins || _dummyState == &DummyStateFading::Ins) return;
  _dummyState->OnExit(*this);
  Enter(DummyStateFadeOut::Ins);
}

void DummyBase::BeginIdle(const char* animation, float minSeconds, float maxSeconds) {
  Spine->Play(animation, true);
  _endIdleTime = Clock::ExactTime() + Random::Float(minSeconds, maxSeconds);
}

void DummyBase::EndIdleIfDue() {
  if (Clock::ExactTime() > _endIdleTime) SwitchNextState();
}

void DummyBase::SetWalkTarget() {
  Spine->Play(Walk, true);
  const float target = Random::Float(-WalkZoneWidth, WalkZoneWidth), way = target - _anchoredPosition.x;
  GetTransform()->SetLocalScale({way < 0 ? -1.0f : 1.0f, 1, 1});
  StopWalk();
  _walkTweener = tweens::Change(
                     Object(), [dummy = this] { return dummy->_anchoredPosition.x; }, {this, &DummyBase::PlaceAt},
                     target, std::abs(way) / WalkSpeed)
                     .Eased(EaseKind::Linear)
                     .WhenComplete({this, &DummyBase::SwitchNextState});
}

void DummyBase::StopWalk() { _walkTweener.Stop(); }

void DummyBase::PlaceAt(float x) {
  _anchoredPosition.x = x;
  Object()->Get<Rectangle>()->SetAnchoredPosition(_anchoredPosition);
}

// ---- Scrolling

void DummyBase::OnScroll(float groundLine, int currentFloor, float elementSize, bool onScrollHide) {
  _tower = {groundLine, currentFloor, elementSize};
  if (onScrollHide) {
    _fadingTimeStamp = Clock::ExactTime();
    SwitchHideState();
  }
  FollowTowerScroll();
}

/// Moves the resident to the current floor. Exception: while the resident fades in or out, they stay on their old
/// floor.
void DummyBase::FollowTowerScroll() {
  const bool fades = _dummyState == &DummyStateFadeOut::Ins || _dummyState == &DummyStateFadeIn::Ins;
  if (_curLayerIndex != _tower.floor && (!_curLayerIndex || !fades)) SetFloor(_tower.floor);
  _anchoredPosition.y = static_cast<float>(*_curLayerIndex - _tower.floor) * _tower.floorHeight - _tower.ground;
  PlaceAt(_anchoredPosition.x);
}

void DummyBase::SetFloor(int floor) {
  _curLayerIndex = floor;
  DummyInfoData = nullptr;
  const auto residents = PocketBuildingActivity::GetDummyConf()->GetPocketDummyInfoDataList(floor);
  if (!residents) return;
  const auto own = std::ranges::find(*residents, DummyIndex, [](const auto& row) { return row->DummyActor; });
  if (own != residents->end()) DummyInfoData = *own;
}

void DummyBase::Fade(bool isIn) {
  _tween.Stop();
  _tween = tweens::FadeTo(Object()->Get<CanvasGroup>(), isIn ? 1 : 0, isIn ? FadeInTime : FadeOutTime)
               .WhenComplete({this, &DummyBase::SwitchNextState});
}

void DummyBase::ReappearIfDue() {
  if (DummyInfoData && Clock::ExactTime() - _fadingTimeStamp > FadingTime + FadeOutTime) SwitchNextState();
}

// ---- Taps

bool DummyBase::IsFadedIn() const {
  return _dummyState != &DummyStateNull::Ins && _dummyState != &DummyStateFadeOut::Ins &&
         _dummyState != &DummyStateFading::Ins && _dummyState != &DummyStateFadeIn::Ins;
}

/// Checks the pointer's position, because residents get no pointer events: the area that scrolls the tower covers the
/// whole screen.
bool DummyBase::WasPressedThisFrame() const {
  if (!Pointers::WasPressed()) return false;
  const auto body = Object()->Get<Rectangle>();
  const auto canvas = Object()->FindUpwards<Canvas>();
  Vector2 local;
  return body->ScreenToLocal(Pointers::Position(), canvas->OutermostCamera(), local) && body->Local().Contains(local) &&
         !PocketBuildingUtil::IsPointerOverUiObject();
}

void DummyBase::SelfHitAction() {
  _dummyState->OnExit(*this);
  Enter(DummyStateHit1::Ins);
  _talkLock->HitOne(this);
}

void DummyBase::OnOtherHitTalkAction() {
  if (_dummyState != &DummyStateTalk::Ins && _dummyState != &DummyStateHit1::Ins) return;
  IsOtherOneHitting = true;
  SwitchNextState();
  IsOtherOneHitting = false;
}

// ---- Speech

bool DummyBase::CanTalk() const {
  return !IsOtherOneHitting && (!_talkLock->TalkingOne || _talkLock->TalkingOne == this);
}

void DummyBase::PickRandomStatement(const std::optional<std::vector<int>> PocketDummyInfoData::* list) {
  static const std::vector<int> nothing;
  const auto& statements = DummyInfoData ? (*DummyInfoData).*list : std::nullopt;
  _talkingStatementIndex = 0;
  _talkingStConfigIndex = ListUtility::RandomOneAvoid(statements.value_or(nothing), _talkingStConfigIndex, -1);
}

void DummyBase::BeginTalk() {
  Spine->Play(Talk, true);
  PickRandomStatement(&PocketDummyInfoData::IdleSpeakings);
  _talkLock->OneOnTalk(this, {this, &DummyBase::SwitchNextState});
}

void DummyBase::BeginHitReaction() {
  Spine->Play(Hit, false);
  Spine->Queue(Talk, true);
  PickRandomStatement(&PocketDummyInfoData::HitSpeakings);
}

void DummyBase::EndTalk() { _talkLock->OneExitTalk(this); }

std::optional<std::string> DummyBase::GetNextTalkingString() {
  if (_talkingStConfigIndex < 0) return std::nullopt;
  const auto row = PocketBuildingActivity::GetStConf()->GetPocketStInfoData(_talkingStConfigIndex);
  if (!row || _talkingStatementIndex >= static_cast<int>(row->StLanguageKey.size())) return std::nullopt;
  return row->StLanguageKey[_talkingStatementIndex++];
}

std::optional<std::string> DummyBase::BubbleGetNextTalking() {
  auto line = GetNextTalkingString();
  if (!line) SwitchNextState();
  return line;
}
