#pragma once
#include "engine/motion/skeletons/Skeleton.h"

/// How an object of the map is drawn. The number in a name is the number of looks that the object's skeleton has.
enum class EHawaiiSceneDrawableType { Unknow, Sprite, SpineAni4, SpineStatic, SpineAni2, SpineAni6, SpineAni7 };

/// An object of the trip's map. Its looks are the animations "idle1", "idle2" and so on. "idle1_2" is the transition
/// from look 1 to look 2, and "hit" is the reaction to a tap.
class HawaiiTripDrawable : public Component {
 public:
  static constexpr const char* DAnimPrefix = "idle";
  static constexpr const char* DAnimIdle1 = "idle1";
  static constexpr const char* DAnimHit = "hit";

  static std::string DAnimStill(int look);
  static std::string DAnimConv(int i);      // transition from look i - 1 to look i
  static std::string DAnimConvReve(int i);  // transition from look i + 1 to look i
  static std::string DAnimConvCustom(int from, int to);
  /// Returns true if the animation is a transition between two looks.
  static bool DAnimIsConving(const std::string& name);

  virtual void SwitchToAnimImm(const std::string& name, bool loop);
  /// Plays the transition from look - 1 to `look`. If the object has another look, it first switches to look - 1
  /// without a transition. If `speedUp` is true, it switches to `look` at once.
  virtual void PlayToAnim(int look, bool speedUp, Callback<void()> onComplete);
  /// If `reverse` is true, the transition starts at look + 1 instead of look - 1. If `needFrom` is true, nothing
  /// changes unless the object already has the look at which the transition starts.
  virtual void PlayToAnim(bool reverse, int look, bool needFrom, bool speedUp, Callback<void()> onComplete);
  /// Plays the reaction to a tap. Returns false and never calls `onComplete` if the object isn't visible yet, or is
  /// changing its look.
  virtual bool PlayHitAnim(bool speedUp, Callback<void()> onComplete);

  /// Skips the rest of the current animation.
  virtual void SkipAnimation() { CallAnimationEndCallback(); }

  EHawaiiSceneDrawableType DrawableType = EHawaiiSceneDrawableType::Unknow;

 protected:
  void OnWake() override;

 private:
  bool IsSkeleton() const { return DrawableType > EHawaiiSceneDrawableType::Sprite; }
  void PlayOnce(const std::string& name, Callback<void()> next);
  /// Calls the callback that waits for the end of the current animation, if there is one.
  void CallAnimationEndCallback();

  Ref<Skeleton> _skeleton;
  Callback<void()> _onAnimationEnd;
};

/// An object of the map that reacts when a finger touches it, not when the finger is lifted.
class HawaiiTripClickDrawable : public HawaiiTripDrawable {
 public:
  virtual void OnClick() {}
  void OnPress(bool pressed);
};
