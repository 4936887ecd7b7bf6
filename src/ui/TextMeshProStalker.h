#pragma once
#include "engine/ui/TextGraphic.h"

/// Says what another text says, a frame later: a shadow or a second layer of it.
class TextMeshProStalker : public Component {
 public:
  Ref<TextGraphic> stalkingTarget;
  Ref<TextGraphic> selfTextMeshPro;
  bool textDirty = false;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  void OnFrame() override;

 private:
  void OnTextChanged(Ref<Component> changed);
};
