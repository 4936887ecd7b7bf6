#include "ui/widgets/ScrollAnimation.h"

#include "engine/motion/tweens/Tweens.h"
#include "ui/texts/EffectText_NumberGrow.h"

// ---- The scroll view

ScrollView& ScrollAnimation::View() {
  if (!_rect) _rect = Object()->Get<ScrollView>();
  return *_rect;
}

void ScrollAnimation::SetScrollEnabled(bool enabled) { View().SetEnabled(enabled); }

/// Sets the vertical scroll position. If LockScrolling() has locked the view, it is unlocked for this change.
void ScrollAnimation::SetNormalizedPosition(float position) {
  View().SetAxes(false, true);
  View().SetNormalizedPosition({View().NormalizedPosition().x, position});
  LockScrolling(_isHeld);
}

void ScrollAnimation::LockScrolling(bool isHeld) {
  _isHeld = isHeld;
  View().SetAxes(false, !isHeld);
}

void ScrollAnimation::OnFrame() {
  if (_isScrolling) return StepScroll();
  if (!_targetItem) return;
  if (_waitingAni > 0) return StartMoveWhenEntryHasGrown();
  if (_aniTime > 0) return StepMove();
  EndMoveWhenEntryHasShrunk();
}

void ScrollAnimation::OnDisabled() {
  StopScroll();
  EndMove();
}

// ---- Scrolling to an entry

bool ScrollAnimation::CanScrollToEntry(int index) const { return index >= 1 && Content->ChildCount() >= 1; }

float ScrollAnimation::PositionOfEntry(int index) const {
  const int count = Content->ChildCount();
  return count == 1 ? 0 : 1 - static_cast<float>(index - 1) / static_cast<float>(count - 1);
}

/// Returns the scroll position at which the entry is at the edge of the view: at the upper edge for the first half of
/// the list, at the lower edge for the second half.
float ScrollAnimation::CalculateStopPosition(int index) {
  const float view = Object()->Get<Rectangle>()->Size().y, content = View().Content()->Size().y;
  const float slack = content - view;
  if (slack <= 0) return 0;
  const int count = Content->ChildCount();
  const float entry = content / static_cast<float>(count);
  const float stop = index - 1 < count / 2 ? 1 - std::min(1.f, entry * static_cast<float>(index - 1) / slack)
                                           : entry * static_cast<float>(count - index) / slack;
  _normalizedStartPosition = NormalizedPosition();
  const float beyond = ScrollBounce ? std::min(MaxNormalizedBounceDistance, entry / slack) : 0;
  _normalizedScrollBouncePosition = _normalizedStartPosition < stop ? stop + beyond : stop - beyond;
  _normalizedScrollDistance = std::abs(_normalizedScrollBouncePosition - _normalizedStartPosition);
  return stop;
}

void ScrollAnimation::StartScroll(OnScrollEnd callback) {
  _onScrollEndCallback = std::move(callback);
  View().Stop();
  _isBouncing = false;
  _isScrolling = true;
}

/// Ends scrolling, and restores the movement type that AnimateToIndexWithAlignment() has changed. Without this call,
/// the list would never spring back at its ends again.
void ScrollAnimation::StopScroll() {
  _isScrolling = _isBouncing = false;
  if (_cachedMovementType) View().SetMovement(*std::exchange(_cachedMovementType, std::nullopt));
}

void ScrollAnimation::AnimateToIndex(int index, OnScrollEnd callback) {
  if (!CanScrollToEntry(index)) return;
  StopScroll();
  ScrollBounce = false;
  _normalizedStopPosition = PositionOfEntry(index);
  StartScroll(std::move(callback));
}

void ScrollAnimation::AnimateToIndexWithAlignment(int index, OnScrollEnd callback, bool bounce) {
  if (!CanScrollToEntry(index)) return;
  if (!_cachedMovementType) _cachedMovementType = View().MovementMode();
  View().SetMovement(ScrollView::Movement::Free);
  ScrollBounce = bounce;
  _normalizedStopPosition = CalculateStopPosition(index);
  StartScroll(std::move(callback));
}

void ScrollAnimation::ScrollToIndexWithAlignment(int index) {
  if (!CanScrollToEntry(index)) return;
  StopScroll();
  ScrollBounce = false;
  _normalizedStopPosition = CalculateStopPosition(index);
  SetNormalizedPosition(_normalizedStopPosition);
}

void ScrollAnimation::ScrollToIndex(int index) {
  if (!CanScrollToEntry(index)) return;
  StopScroll();
  SetNormalizedPosition(PositionOfEntry(index));
}

void ScrollAnimation::OnBeginDrag() { StopScroll(); }

float ScrollAnimation::SpeedNow() {
  if (_isBouncing) return BounceSpeed;
  if (_normalizedScrollDistance == 0) return MaxScrollSpeed;
  const float way =
      std::min(1.f, std::abs(NormalizedPosition() - _normalizedStartPosition) / _normalizedScrollDistance);
  return MinScrollSpeed + (MaxScrollSpeed - MinScrollSpeed) * ScrollCurve.At(way);
}

void ScrollAnimation::StepScroll() {
  ScrollSpeed = SpeedNow();
  const bool goesBeyond = ScrollBounce && !_isBouncing;
  const float target = goesBeyond ? _normalizedScrollBouncePosition : _normalizedStopPosition;
  const float next = MoveTowards(NormalizedPosition(), target, ScrollSpeed * Clock::Delta());
  SetNormalizedPosition(next);
  if (next != target) return;
  if (goesBeyond) {
    _isBouncing = true;
    return;
  }
  StopScroll();
  std::exchange(_onScrollEndCallback, {})();  // call this last, because it may start to scroll again
}

// ---- Moving an entry in a ranking

void ScrollAnimation::RegeisterFun(RankChangeAction action) { _action = std::move(action); }

float ScrollAnimation::PositionOfRank(int place) const {
  return _trans.size() == 1 ? 0 : 1 - static_cast<float>(place) / static_cast<float>(_trans.size() - 1);
}

void ScrollAnimation::ShowEntry(int place, bool isShown) {
  if (IsValidRank(place) && _trans[place]) _trans[place]->Child("Root")->SetActive(isShown);
}

void ScrollAnimation::DoMoveAniamtion(int oldIndex, int newIndex, int fromScore, int toScore) {
  EndMove();
  _trans.clear();
  for (int at = 0; at < Content->ChildCount(); ++at) _trans.push_back(Content->Child(at));
  if (!IsValidRank(oldIndex) || !IsValidRank(newIndex)) return;

  _targetingIndex = oldIndex;
  _targetIndex = newIndex;
  _fromScore = fromScore;
  _toScore = toScore;
  SetNormalizedPosition(PositionOfRank(newIndex));
  _targetPos = _trans[newIndex]->GetTransform()->Position();
  SetNormalizedPosition(PositionOfRank(oldIndex));

  const float places = static_cast<float>(std::abs(newIndex - oldIndex));
  _aniTime = std::min(std::max(AniTotalTime * places / AniTotalIndex, MinAnimTime), MaxAnimTime);
  _aniValue = (PositionOfRank(newIndex) - NormalizedPosition()) / _aniTime;
  _waitingAni = WaitForAni;
  _waitingAniEnd = WaitForAniEnd;
  _targetItem = _trans[newIndex]->Copy(Content->Parent());  // not part of the list, so it doesn't scroll
  _targetItem->GetTransform()->SetPosition(_trans[oldIndex]->GetTransform()->Position());
  ShowEntry(newIndex, false);
  // Don't let the player scroll now: the movement is calculated from this position.
  LockScrolling(true);
  tweens::ScaleTo(_targetItem, ItemScale, _waitingAni);
}

void ScrollAnimation::StartMoveWhenEntryHasGrown() {
  _waitingAni -= Clock::Delta();
  if (_waitingAni > 0) return;
  _targetItem->GetTransform()->SetPosition(_trans[_targetingIndex]->GetTransform()->Position());
  const auto score = _targetItem->FindInTree<EffectText_NumberGrow>(In::WholeTree);
  if (_fromScore >= 0 && _toScore >= 0 && score) score->PlayScoreGrowAnim(_fromScore, _toScore, _aniTime);
  tweens::MoveTo(_targetItem, _targetPos, _aniTime);
  _action(_targetItem->GetTransform(), _targetingIndex);
}

void ScrollAnimation::StepMove() {
  SetNormalizedPosition(NormalizedPosition() + _aniValue * Clock::Delta());
  const float ahead = _targetItem->GetTransform()->Position().y - _trans[_targetingIndex]->GetTransform()->Position().y;
  if (_targetingIndex != _targetIndex && _aniValue * ahead > 0) {
    _targetingIndex += _aniValue > 0 ? -1 : 1;
    _action(_targetItem->GetTransform(), _targetingIndex);
  }
  _aniTime -= Clock::Delta();
  if (_aniTime > 0 || !_targetItem) return;
  tweens::ScaleTo(_targetItem, 1, _waitingAniEnd);
  _targetItem->GetTransform()->SetPosition(_trans[_targetIndex]->GetTransform()->Position());
}

void ScrollAnimation::EndMoveWhenEntryHasShrunk() {
  _waitingAniEnd -= Clock::Delta();
  if (_waitingAniEnd <= 0) EndMove();
}

void ScrollAnimation::EndMove() {
  if (!_targetItem) return;
  _targetItem->Destroy();
  _targetItem = nullptr;
  _aniTime = 0;
  ShowEntry(_targetIndex, true);
  LockScrolling(false);
}
