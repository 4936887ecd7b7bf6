#pragma once
#include "engine/ui/TextGraphic.h"

/// Copies the text of another label one frame later. Used for shadows, and for texts that are drawn twice.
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
