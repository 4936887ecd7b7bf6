#pragma once
#include "events/StartLevelComponent.h"

namespace engine {
class RichText;
}

class SublineConstructLevelStartLifeComponentData : public StartLevelComponentData {
 public:
  int LifeCount = 0;
  std::string ActId;
};

/// Shows the event's lives on the panel before its levels. A tap opens the panel that offers more lives.
class PCCASublineConstructLevelStartLifeComponent
    : public StartLevelComponent<SublineConstructLevelStartLifeComponentData> {
 public:
  void Init() override;
  void PlayAnim(const std::string& state) override;
  void OnClose() override { Hide(); }
  void OnClick() override;
  void UiSlowUpdate() override {}
  void OnSettleAnim(Ref<Transform>) override {}

  Ref<RichText> LifeCountCountText;
  float MoveUpOffsetY = 120;  // the widget starts this far above its place, and slides down

 private:
  void Hide();
  void SlideIn();

  Vector3 _initialPosition;
};
