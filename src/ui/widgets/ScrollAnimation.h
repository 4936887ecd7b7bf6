#pragma once
#include "engine/motion/Curve.h"
#include "engine/ui/LayoutGroups.h"
#include "engine/ui/ScrollView.h"

/// Beside a vertical scroll view: glides to an entry, or lets one climb from its old place in a ranking to the new one
/// while the list follows. What it scrolls to is counted from 1, places in the ranking from 0; what is not in the list
/// does nothing. An entry's child "Root" holds all that it shows.
class ScrollAnimation : public Component, public TakesPointer {
 public:
  using OnScrollEnd = Callback<void()>;
  using RankChangeAction = Callback<void(Ref<Transform>, int)>;  // the one that climbs, and the place that it passes

  void SetScrollEnabled(bool enabled);
  /// Evenly over the list. Takes the pace of the last aligned scroll.
  void AnimateToIndex(int index, OnScrollEnd callback);
  /// Until the entry lies at the upper or lower edge of the view. With bounce a little further, and back.
  void AnimateToIndexWithAlignment(int index, OnScrollEnd callback, bool bounce);
  // The same at once.
  void ScrollToIndexWithAlignment(int index);
  void ScrollToIndex(int index);
  /// The player's finger takes over.
  void OnBeginDrag();

  void RegeisterFun(RankChangeAction action);
  /// A negative score is not counted.
  void DoMoveAniamtion(int oldIndex, int newIndex, int fromScore, int toScore);

  PointerKinds TakenKinds() const override { return Kinds(PointerKind::DragBegin); }
  void OnPointer(PointerKind, PointerEvent&) override { OnBeginDrag(); }

  Ref<SceneObject> Content;  // its children are the entries, from the top
  Ref<engine::LayoutGroup> LayoutGroup;
  // Seconds of a climb: AniTotalTime for each AniTotalIndex places, within these limits.
  float MinAnimTime = 1.2f;
  float MaxAnimTime = 2;
  float AniTotalTime = 1.2f;
  float AniTotalIndex = 20;
  float AItemChange = 300;
  float WaitForAni = 0.5f;     // it grows before,
  float WaitForAniEnd = 0.5f;  // and shrinks afterwards
  float ItemScale = 1.1f;
  // Speeds in whole lists a second.
  float ScrollSpeed = 1;
  float MinScrollSpeed = 0.1f;
  float MaxScrollSpeed = 1;
  float BounceSpeed = 2;
  Curve ScrollCurve;  // the speed between those two, over the way
  bool ScrollBounce = false;
  float MaxNormalizedBounceDistance = 0.1f;

 protected:
  void OnFrame() override;
  void OnDisabled() override;

 private:
  ScrollView& View();
  float Position() { return View().Position().y; }
  void SetPosition(float position);
  void HoldView(bool isHeld);
  // ---- Gliding
  bool HasEntry(int index) const;
  float PlainPosition(int index) const;
  float CalculateStopPosition(int index);
  void Begin(OnScrollEnd callback);
  void End();
  float SpeedNow();
  void StepScroll();
  // ---- Climbing
  float PlacePosition(int place) const;
  bool IsPlace(int place) const { return place >= 0 && place < static_cast<int>(_trans.size()); }
  void StepGrow();
  void StepMove();
  void StepShrink();
  void ShowEntry(int place, bool isShown);
  void EndMove();

  Ref<ScrollView> _rect;
  bool _isHeld = false;
  std::optional<ScrollView::Movement> _cachedMovementType;  // the view's own, while an aligned scroll frees it

  float _normalizedStartPosition = 0;
  float _normalizedStopPosition = 0;
  float _normalizedScrollDistance = 0;
  float _normalizedScrollBouncePosition = 0;
  bool _isScrolling = false;
  bool _isBouncing = false;  // on its way back
  OnScrollEnd _onScrollEndCallback;

  std::vector<Ref<SceneObject>> _trans;  // the entries
  Ref<SceneObject> _targetItem;          // the copy that climbs
  Vector3 _targetPos;
  int _targetingIndex = 0;  // where it is
  int _targetIndex = 0;     // where it goes
  int _fromScore = 0, _toScore = 0;
  float _aniValue = 0;  // the list's own speed meanwhile
  // What is left of each phase.
  float _waitingAni = 0;
  float _aniTime = 0;
  float _waitingAniEnd = 0;
  RankChangeAction _action;
};
