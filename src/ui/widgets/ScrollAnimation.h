#pragma once
#include "engine/motion/Curve.h"
#include "engine/ui/LayoutGroups.h"
#include "engine/ui/ScrollView.h"

/// Animations for the vertical scroll view on the same object. It can scroll to an entry. It can also move an entry
/// from its old position in a ranking to the new one, while the list scrolls with it. The functions for scrolling count
/// entries from 1, those for rankings count from 0. Everything visible in an entry must be below its child "Root".
class ScrollAnimation : public Component, public PointerListener {
 public:
  using OnScrollEnd = Callback<void()>;
  using RankChangeAction = Callback<void(Ref<Transform>, int)>;  // the moving entry, and the position that it passes

  void SetScrollEnabled(bool enabled);
  /// Scrolls to an entry. The first entry has the scroll position 1, the last one 0, and the others are evenly spaced
  /// between them. The scroll speed depends on the start position and the distance, but this function doesn't calculate
  /// these two values. It uses those of the last `…WithAlignment` call.
  void AnimateToIndex(int index, OnScrollEnd callback);
  /// Scrolls until the entry is at the upper or lower edge of the view. If `bounce` is set, scrolls a little too far
  /// and then back.
  void AnimateToIndexWithAlignment(int index, OnScrollEnd callback, bool bounce);
  // These two functions scroll at once, without an animation.
  void ScrollToIndexWithAlignment(int index);
  void ScrollToIndex(int index);
  /// Stops scrolling, because the player has started to drag.
  void OnBeginDrag();

  void RegeisterFun(RankChangeAction action);
  /// Moves an entry in a ranking, and counts its score up. If one of the scores is negative, the score isn't changed.
  void DoMoveAniamtion(int oldIndex, int newIndex, int fromScore, int toScore);

  PointerKinds HandledKinds() const override { return Kinds(PointerKind::DragBegin); }
  void OnPointer(PointerKind, PointerEvent&) override { OnBeginDrag(); }

  Ref<SceneObject> Content;  // its children are the entries, from top to bottom
  Ref<engine::LayoutGroup> LayoutGroup;
  // Duration of a movement in the ranking, in seconds: AniTotalTime for AniTotalIndex positions, but at least
  // MinAnimTime and at most MaxAnimTime.
  float MinAnimTime = 1.2f;
  float MaxAnimTime = 2;
  float AniTotalTime = 1.2f;
  float AniTotalIndex = 20;
  float AItemChange = 300;
  float WaitForAni = 0.5f;     // seconds in which the entry grows before it moves
  float WaitForAniEnd = 0.5f;  // seconds in which the entry shrinks afterwards
  float ItemScale = 1.1f;
  // Scroll speeds. At speed 1, it takes one second to scroll through the whole list.
  float ScrollSpeed = 1;
  float MinScrollSpeed = 0.1f;
  float MaxScrollSpeed = 1;
  float BounceSpeed = 2;
  /// Speed at each part of the distance, from 0 (start) to 1 (end). The speed is also from 0 (MinScrollSpeed) to 1
  /// (MaxScrollSpeed).
  Curve ScrollCurve;
  bool ScrollBounce = false;
  float MaxNormalizedBounceDistance = 0.1f;

 protected:
  void OnFrame() override;
  void OnDisabled() override;

 private:
  ScrollView& View();
  float NormalizedPosition() { return View().NormalizedPosition().y; }
  void SetNormalizedPosition(float position);
  void LockScrolling(bool isHeld);
  // ---- Scrolling to an entry
  bool CanScrollToEntry(int index) const;
  /// `index` is counted from 1. The places in a ranking (see below) are counted from 0.
  float PositionOfEntry(int index) const;
  float CalculateStopPosition(int index);
  void StartScroll(OnScrollEnd callback);
  /// Ends scrolling without calling the callback of StartScroll().
  void StopScroll();
  float SpeedNow();
  void StepScroll();
  // ---- Moving an entry in a ranking
  float PositionOfRank(int place) const;
  bool IsValidRank(int place) const { return place >= 0 && place < static_cast<int>(_trans.size()); }
  /// A moved entry first grows, then moves to its new rank, then shrinks. OnFrame() calls the function of the phase.
  void StartMoveWhenEntryHasGrown();
  void StepMove();
  void EndMoveWhenEntryHasShrunk();
  void ShowEntry(int place, bool isShown);
  void EndMove();

  Ref<ScrollView> _rect;
  bool _isHeld = false;
  /// The view's normal movement type. Only set while AnimateToIndexWithAlignment() scrolls, because that changes the
  /// type.
  std::optional<ScrollView::Movement> _cachedMovementType;

  float _normalizedStartPosition = 0;
  float _normalizedStopPosition = 0;
  float _normalizedScrollDistance = 0;
  float _normalizedScrollBouncePosition = 0;
  bool _isScrolling = false;
  bool _isBouncing = false;  // moving back after scrolling too far
  OnScrollEnd _onScrollEndCallback;

  std::vector<Ref<SceneObject>> _trans;  // the entries of the ranking
  Ref<SceneObject> _targetItem;          // copy of the entry, shown while it moves
  Vector3 _targetPos;
  int _targetingIndex = 0;  // position in the ranking that the moving entry has now
  int _targetIndex = 0;     // position in the ranking where it will stop
  int _fromScore = 0, _toScore = 0;
  float _aniValue = 0;  // scroll speed of the list while the entry moves
  // Remaining seconds of each phase.
  float _waitingAni = 0;
  float _aniTime = 0;
  float _waitingAniEnd = 0;
  RankChangeAction _action;
};
