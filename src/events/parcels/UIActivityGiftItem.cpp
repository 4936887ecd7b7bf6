#include "events/parcels/UIActivityGiftItem.h"

#include "config/ConfManager.h"
#include "config/sheets/items/BonusItemInfoSheet.h"
#include "config/sheets/items/ItemBaseInfoSheet.h"
#include "config/sheets/shop/ShopInfoSheet.h"
#include "engine/ui/Control.h"
#include "engine/ui/Image.h"
#include "engine/ui/TextGraphic.h"
#include "events/panels/StorePrice.h"
#include "ui/widgets/UIWidgetHelper.h"

void UIActivityGiftItem::OnWake() {
  Click(btnGiftItemClick, [parcel = this] { parcel->_onActivityGiftItemBtnClick(); });
}

void UIActivityGiftItem::InitShowActivityGift(const std::string& shopBuyId, Callback<void()> onBtnGiftItemClick) {
  _onActivityGiftItemBtnClick = std::move(onBtnGiftItemClick);
  const auto row = ConfManager::Instance()->LoadShopInfoSheet()->GetShopInfoData(shopBuyId);
  if (!row) return;
  Show(textProPrice, StorePrice(shopBuyId));
  Listen("OnPrices", [this, shopBuyId] { Show(textProPrice, StorePrice(shopBuyId)); });
  Show(textProDiscount, row->Discount);
  if (const auto lines = ConfManager::Instance()->LoadBonusItemInfoSheet()->GetBonusItemInfoDataList(row->BonusId))
    ShowBonusItems(*lines);
}

void UIActivityGiftItem::ShowBonusItems(const Lines& lines) {
  const bool isSmall = lines.size() <= 3;
  Ref<Transform> places = isSmall ? transItemBig : transItemTop, others = isSmall ? transItemBig : transItemBottom;
  int goods = 0;
  for (const auto& line : lines) {
    if (line->ItemId == BonusItemInfoSheet::ConstGoldID) {
      Show(textProCoinNum, line->Quantity);
      continue;
    }
    if (Fill(places, isSmall ? goods : goods / 2, *line)) std::swap(places, others);
    ++goods;
  }
}

bool UIActivityGiftItem::Fill(Ref<Transform> places, int at, const BonusItemInfoData& line) {
  const auto item = ConfManager::Instance()->LoadItemBaseInfoSheet()->GetItemBaseInfoData(line.ItemId);
  if (!item || at >= places->Object()->ChildCount()) return false;
  places->Object()->SetActive(true);
  InitGiftItems(places->Object()->Child(at)->GetTransform(), line, *item);
  return true;
}

void UIActivityGiftItem::InitGiftItems(Ref<Transform> slot, const BonusItemInfoData& line,
                                       const ItemBaseInfoData& item) {
  const Ref<SceneObject> place = slot->Object();
  place->SetActive(true);
  UIWidgetHelper::LoadItemIcon(place->Get<Image>(), item.ItemId);
  Show(place, UIWidgetHelper::CountOrTimeText(item, line.Quantity));
}
