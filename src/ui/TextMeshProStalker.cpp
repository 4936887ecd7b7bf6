#include "ui/TextMeshProStalker.h"

void TextMeshProStalker::OnEnabled() { TextGraphic::Changed().Add({this, &TextMeshProStalker::OnTextChanged}); }
void TextMeshProStalker::OnDisabled() { TextGraphic::Changed().Remove({this, &TextMeshProStalker::OnTextChanged}); }

void TextMeshProStalker::OnTextChanged(Ref<Component> changed) {
  if (changed == stalkingTarget && stalkingTarget->Text() != selfTextMeshPro->Text()) textDirty = true;
}

void TextMeshProStalker::OnFrame() {
  if (!textDirty) return;
  textDirty = false;
  selfTextMeshPro->SetText(stalkingTarget->Text());
}
