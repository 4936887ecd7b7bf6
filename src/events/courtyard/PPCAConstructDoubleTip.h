#pragma once
#include "ui/panels/PopPanelPureCSBase.h"

namespace engine {
class RichText;
}

/// Tells the player that won levels give twice as many tokens today.
class PPCAConstructDoubleTip : public PopPanelPureCSBase {
 public:
  void UiInit(const ScriptTable& luaSelf, Ref<Tessel::Lua::LuaBehaviourPanelForCS> luaBehaviour) override;
  void UiSlowUpdate() override;
  void UiOnEnterStart() override;

  Ref<Button> ApplyButton;
  Ref<RichText> RestTimeText;
};
