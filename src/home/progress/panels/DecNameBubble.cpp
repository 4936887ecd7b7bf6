#include "home/progress/panels/DecNameBubble.h"

#include "engine/ui/Layout.h"
#include "engine/ui/TextGraphic.h"
#include "ui/TranslateManager.h"

void DecNameBubble::OnWake() {
  for (Ref<TextGraphic> label : {bubbleText, decSourceDesc})
    TranslateManager::Instance()->InitTextMeshProComponent(label);
}

void DecNameBubble::ShowBubble(const std::string& nameTextId, const std::string& sourceTextId) {
  if (nameTextId.empty()) return;
  bubbleText->SetText(TranslateManager::Instance()->Translate(nameTextId));
  decSourceDesc->Object()->SetActive(!sourceTextId.empty());
  if (!sourceTextId.empty()) decSourceDesc->SetText(TranslateManager::Instance()->Translate(sourceTextId));
  layout::Now(Rectangle::GetOrAddOn(*bubbleText)->ParentRectangle());
}
