#include "ui/UIUtility.h"

#include "engine/ui/TextGraphic.h"

void UIUtility::SetText(Ref<SceneObject> node, const std::string& text) {
  if (Ref<PlainText> label = node->GetBelow<PlainText>()) label->SetText(text);
}
