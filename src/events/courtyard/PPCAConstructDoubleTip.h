#pragma once
#include "ui/panels/PopPanelPureCSBase.h"

namespace engine {
class RichText;
}

/// Today every level pays double tokens.
class PPCAConstructDoubleTip : public PopPanelPureCSBase {
 public:
  void UiInit(const ScriptTable& luaSelf, Ref<Tessel::Lua::LuaBehaviourPanelForCS> luaBehaviour) override;
  void UiSlowUpdate() override;
  void UiOnEnterStart() override;

  Ref<Button> ApplyButton;
  Ref<RichText> RestTimeText;
};
