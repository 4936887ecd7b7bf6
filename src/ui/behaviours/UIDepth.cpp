#include "ui/behaviours/UIDepth.h"

#include "engine/draw/Drawing.h"

void UIDepth::OnFirstFrame() { SetDepth(); }

void UIDepth::SetDepth() {
  const std::vector<Ref<Drawing>> drawings = Object()->FindAllInTree<Drawing>();
  std::vector<int> orders;
  for (const Ref<Drawing>& drawing : drawings) orders.push_back(drawing->SortingOrder());
  std::ranges::sort(orders);
  orders.erase(std::unique(orders.begin(), orders.end()), orders.end());
  for (const Ref<Drawing>& drawing : drawings)
    drawing->SetSortingOrder(SortingOrder +
                             static_cast<int>(std::ranges::find(orders, drawing->SortingOrder()) - orders.begin()));
}
