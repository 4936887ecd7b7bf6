#pragma once
#include "framework/MarlowGameEvent.h"

/// The painted shadows of a model, of which one is shown.
class ModelShadowControl : public Component {
 public:
  class ShadowControlEvent : public MarlowFramework::MarlowGameEvent {
   public:
    std::string ModelName;
    bool IsVisible = false;
    float FadeDuration = 0;
  };

  void SetVisible(bool isVisible);
  /// Out, and then hides it.
  void Fade(float fadeDuration);
  void SetIndex(int index);

  std::vector<Ref<SceneObject>> ShadowObjs;
  int ShadowIndex = 0;
  std::string ModelName;  // that events mean it by
  bool InitialVisible = false;
  float alpha = -1;  // of the full shadow; below 0: as it is painted
  Ref<SceneObject> ShadowObj;

 protected:
  void OnWake() override;

 private:
  void OnShadowControlEvent(const ShadowControlEvent& e);
  void Hide();
  bool HasShadow(int index) const;
};

/// Keeps a shadow on the floor, just behind a foot.
class ShadowPositionAdjust : public Component {
 public:
  Ref<Transform> TransTargetFoot;
  Ref<Transform> TransBodyRoot;

 protected:
  void OnFrame() override;
};
