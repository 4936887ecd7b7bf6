#include "ui/TextMeshProStalker.h"

void TextMeshProStalker::OnEnabled() { TextGraphic::Rebuilt().Add({this, &TextMeshProStalker::OnTextChanged}); }
void TextMeshProStalker::OnDisabled() { TextGraphic::Rebuilt().Remove({this, &TextMeshProStalker::OnTextChanged}); }

void TextMeshProStalker::OnTextChanged(Ref<Component> changed) {
  if (changed == stalkingTarget && stalkingTarget->Text() != selfTextMeshPro->Text()) textDirty = true;
}

void TextMeshProStalker::OnFrame() {
  if (!textDirty) return;
  textDirty = false;
  selfTextMeshPro->SetText(stalkingTarget->Text());
}
