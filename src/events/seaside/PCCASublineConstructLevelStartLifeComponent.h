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

/// The event's lives on the panel before its levels. A tap tells how to get more.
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
  float MoveUpOffsetY = 120;  // it comes down from there

 private:
  void Hide();
  void ComeDown();

  Vector3 _place;
};
