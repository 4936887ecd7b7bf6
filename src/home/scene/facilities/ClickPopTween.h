#pragma once

class FacilityBase;

/// Makes a facility bounce: it hangs for a moment under a copy of a template whose tween players move it.
class ClickPopTween : public Tracked {
 public:
  explicit ClickPopTween(Ref<SceneObject> popTemplate, Callback<void(Ref<ClickPopTween>)> onFinish = {});
  PROPERTY Ref<FacilityBase> FacilityInUse() const;
  PROPERTY bool IsIdle() const;
  void DoTween(Ref<FacilityBase> facility);
  void RePop();
  /// Comes once for each tween player; the first gives the facility back.
  void OnClickPopFinish();

  Ref<SceneObject> Template;

 private:
  Ref<SceneObject> _tweenScaleGo;
  Callback<void(Ref<ClickPopTween>)> _onFinish;
  Ref<FacilityBase> _currentFacility;
};

/// Facilities that pop, for those who author the sheets.
class ClickPopFacilityList : public DataAsset {
 public:
  std::vector<std::string> InfoList;
};
