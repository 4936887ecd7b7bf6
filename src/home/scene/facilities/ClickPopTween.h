#pragma once

class FacilityBase;

/// Makes a facility bounce when it is tapped or chosen. While it bounces, the facility is a child of an animated
/// object, which is a copy of `Template`.
class ClickPopTween : public Tracked {
 public:
  explicit ClickPopTween(Ref<SceneObject> popTemplate, Callback<void(Ref<ClickPopTween>)> onFinish = {});
  PROPERTY Ref<FacilityBase> FacilityInUse() const;
  PROPERTY bool IsIdle() const;
  void DoTween(Ref<FacilityBase> facility);
  void RePop();
  /// Called at the end of each tween of the bounce. The first call puts the facility back into its place, so the later
  /// calls don't move anything.
  void OnClickPopFinish();

  Ref<SceneObject> Template;

 private:
  Ref<SceneObject> _tweenScaleGo;
  Callback<void(Ref<ClickPopTween>)> _onFinish;
  Ref<FacilityBase> _currentFacility;
};

/// The facilities that bounce. Only designers use this list; the game doesn't read it.
class ClickPopFacilityList : public DataAsset {
 public:
  std::vector<std::string> InfoList;
};
