#include "home/progress/panels/DecorateItemGroup.h"

#include "config/sheets/home/RepairBaseInfoExSheet.h"
#include "home/progress/RepairData.h"
#include "home/progress/panels/DecNameBubble.h"
#include "home/progress/panels/DecorateItem.h"
#include "home/scene/ConstructUtility.h"

void DecorateItemGroup::AddItem(Ref<DecorateItem> item) {
  if (!std::ranges::count(DecItems, item)) DecItems.push_back(item);
}

void DecorateItemGroup::SetSelect(Ref<DecorateItem> item) {
  SelectItem = item;
  NameBubble->ShowBubble(item->GetDecData()->DecName, "");
  NameBubble->GetTransform()->SetPosition(item->GetTransform()->Position());
  for (Ref<DecorateItem> other : DecItems)
    if (other != item) other->SetSelected(false, false);
  OnDecorateChange.Raise(item);
}

void DecorateItemGroup::InitSelect() {
  auto chosen = std::ranges::find_if(DecItems, [](Ref<DecorateItem> item) {
    Ref<RepairData> record = item->Record();
    const std::string& style = item->GetDecData()->DecStyle;
    return record && record->IsPaid(style) && record->LastSelect() == style;
  });
  if (!DecItems.empty()) (chosen == DecItems.end() ? DecItems.front() : *chosen)->SetSelected(true, false);
}

void DecorateItemGroup::Select(const std::string& style) {
  for (Ref<DecorateItem> item : DecItems)
    if (item->GetDecData()->DecStyle == style) item->SetSelected(true, false);
}

Ref<DecorateItem> DecorateItemGroup::GetSelectItem() const { return SelectItem; }

void DecorateItemGroup::ResetState() {
  SelectItem = nullptr;
  for (Ref<DecorateItem> item : std::exchange(DecItems, {})) ConstructUtility::SafeDestroy(item->Object());
  OnDecorateChange.Clear();
}

void DecorateItemGroup::Clean() {
  for (Ref<DecorateItem> item : DecItems) item->Clean();
  NameBubble->Object()->SetActive(false);
}
