#pragma once

namespace engine {
class Rectangle;
class RichText;
}  // namespace engine

/// A mark on a progress bar: reached or not.
class PPCWSimpleProgressbarTarget : public Component {
 public:
  /// getXPosFunc: from a share of the bar to a place along it.
  virtual void Init(int targetValue, float maxValue, Callback<float(float)> getXPosFunc);
  virtual void SetState(bool targetState);
  // For kinds that have a picture or can be pressed.
  virtual void SetGraphic(const std::string&) {}
  virtual void SetOnClick(Callback<void()>) {}

  Ref<SceneObject> DoneGroup;
  Ref<SceneObject> UndoneGroup;
  Ref<RichText> TargetNumText;
  bool NeedReLayoutPosition = false;  // moves to its value's place
};

/// A mark that a bar makes from its template.
struct SpawnTarget {
  bool state = false;
  int value = 0;
  std::string graphic;
  Callback<void()> onClick;
};

/// A bar whose width is the progress, with a text and marks along it.
class PPCWSimpleProgressbar : public Component {
 public:
  /// From 0 to 1, like all shares here; what lies outside is cut.
  void SetProgress(float percent);
  float GetProgressWidth(float percent) const;
  float GetProgressTargetXPos(float percent) const;
  void SetProgressText(const std::string& text);
  /// For the marks of the template; what is left over on any side is ignored.
  void SetFixedTargets(const std::vector<bool>& targetStates, const std::vector<int>& targetStatesValue, int maxValue);
  void SetSpawnTargets(const std::vector<SpawnTarget>& targets, int maxValue);
  /// Its marks go the other way.
  void Mirror() {
    TargetsMinXPos = -TargetsMinXPos;
    TargetsMaxXPos = -TargetsMaxXPos;
  }

  Ref<Rectangle> BarRectTransform;
  float MinWidth = 0;
  float MaxWidth = 0;
  std::vector<Ref<PPCWSimpleProgressbarTarget>> Targets;
  float TargetsMinXPos = 0;
  float TargetsMaxXPos = 0;
  Ref<RichText> ProgressText;
  Asset<SceneObject> TargetTemplate;
  Ref<Transform> TargetRoot;

 private:
  void SetUp(Ref<PPCWSimpleProgressbarTarget> target, bool state, int value, int maxValue);

  std::vector<Ref<PPCWSimpleProgressbarTarget>> _progressbarTargets;
};
