#pragma once
#include "ui/panels/PanelPart.h"

class BonusItemInfoData;
class ItemBaseInfoData;
namespace engine {
class TextGraphic;
}

/// Shows a pack with its price and its items. Each pack has its own instance.
class UIActivityGiftItem : public PanelPart {
 public:
  void InitShowActivityGift(const std::string& shopBuyId, Callback<void()> onBtnGiftItemClick);
  /// Shows a single item in its slot.
  void InitGiftItems(Ref<Transform> slot, const BonusItemInfoData& line, const ItemBaseInfoData& item);

  Ref<TextGraphic> textProCoinNum;
  Ref<TextGraphic> textProDiscount;
  Ref<TextGraphic> textProPrice;
  // Parents of the items, except gold. Up to three items are shown large in transItemBig. More items go to transItemTop
  // and transItemBottom in turn.
  Ref<Transform> transItemBig;
  Ref<Transform> transItemTop;
  Ref<Transform> transItemBottom;
  Ref<Button> btnGiftItemClick;

 protected:
  void OnWake() override;

 private:
  using Lines = std::vector<Shared<const BonusItemInfoData>>;
  void ShowBonusItems(const Lines& lines);
  /// Shows an item at index `at`. Returns false if there is no such place, or no such item.
  bool Fill(Ref<Transform> places, int at, const BonusItemInfoData& line);

  Callback<void()> _onActivityGiftItemBtnClick;
};
