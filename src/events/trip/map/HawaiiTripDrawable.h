#pragma once
#include "engine/motion/skeletons/Skeleton.h"

/// How a thing of the map is drawn. The numbers count its looks, and tell nothing more.
enum class EHawaiiSceneDrawableType { Unknow, Sprite, SpineAni4, SpineStatic, SpineAni2, SpineAni6, SpineAni7 };

/// A thing of the trip's map. Its looks are the animations "idle1", "idle2" and so on; "idle1_2" leads from one to the
/// next, and "hit" answers a tap.
class HawaiiTripDrawable : public Component {
 public:
  static constexpr const char* DAnimPrefix = "idle";
  static constexpr const char* DAnimIdle1 = "idle1";
  static constexpr const char* DAnimHit = "hit";

  static std::string DAnimStill(int i);
  static std::string DAnimConv(int i);      // from the look before
  static std::string DAnimConvReve(int i);  // from the one behind it
  static std::string DAnimConvCustom(int i, int to);
  static bool DAnimIsConving(const std::string& name);

  virtual void SwitchToAnimImm(const std::string& name, bool loop);
  /// Through the look before it, which it takes at once when it has another one. Sped up, it is there at once.
  virtual void PlayToAnim(int look, bool speedUp, Callback<void()> onComplete);
  /// With needFrom, only from that look.
  virtual void PlayToAnim(bool reverse, int look, bool needFrom, bool speedUp, Callback<void()> onComplete);
  /// False, and no callback: it is not in view yet, or on its way to another look.
  virtual bool PlayHitAnim(bool speedUp, Callback<void()> onComplete);

  /// It is there at once.
  virtual void Hurry() { EndWaiting(); }

  EHawaiiSceneDrawableType DrawableType = EHawaiiSceneDrawableType::Unknow;

 protected:
  void OnWake() override;

 private:
  bool IsSkeleton() const { return DrawableType > EHawaiiSceneDrawableType::Sprite; }
  void PlayOnce(const std::string& name, Callback<void()> next);
  /// What waits for the present animation waits no longer.
  void EndWaiting();

  Ref<Skeleton> _skeleton;
  Callback<void()> _waiting;
};

/// One that answers a finger as soon as it presses.
class HawaiiTripClickDrawable : public HawaiiTripDrawable {
 public:
  virtual void OnClick() {}
  void OnPress(bool pressed);
};
