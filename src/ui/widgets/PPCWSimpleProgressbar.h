#pragma once

namespace engine {
class Rectangle;
class RichText;
}  // namespace engine

/// A mark on a progress bar. It is shown as reached or as not reached.
class PPCWSimpleProgressbarTarget : public Component {
 public:
  /// `getXPosFunc` returns the x position for a progress from 0 (start of the bar) to 1 (end of the bar).
  virtual void Init(int targetValue, float maxValue, Callback<float(float)> getXPosFunc);
  virtual void SetState(bool targetState);
  // For subclasses that have a picture or can be clicked.
  virtual void SetGraphic(const std::string&) {}
  virtual void SetOnClick(Callback<void()>) {}

  Ref<SceneObject> DoneGroup;
  Ref<SceneObject> UndoneGroup;
  Ref<RichText> TargetNumText;
  bool NeedReLayoutPosition = false;  // true: Init() moves the mark to the position of its value
};

/// A mark that a progress bar creates from its prefab.
struct SpawnTarget {
  bool state = false;
  int value = 0;
  std::string graphic;
  Callback<void()> onClick;
};

/// A progress bar with a text and with marks. Its width shows the progress.
class PPCWSimpleProgressbar : public Component {
 public:
  /// In this class, `percent` is always a value from 0 to 1. Other values are limited to this range.
  void SetProgress(float percent);
  float GetProgressWidth(float percent) const;
  float GetProgressTargetXPos(float percent) const;
  void SetProgressText(const std::string& text);
  /// Sets the states and values of the existing marks (`Targets`). If the lists have different lengths, the additional
  /// entries are ignored.
  void SetFixedTargets(const std::vector<bool>& targetStates, const std::vector<int>& targetStatesValue, int maxValue);
  /// Creates these marks. Marks from earlier calls stay.
  void SetSpawnTargets(const std::vector<SpawnTarget>& targets, int maxValue);
  /// Mirrors the positions of the marks.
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
  void AddTarget(Ref<PPCWSimpleProgressbarTarget> target, bool state, int value, int maxValue);

  std::vector<Ref<PPCWSimpleProgressbarTarget>> _progressbarTargets;
};
