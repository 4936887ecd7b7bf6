#pragma once
#include "ui/panels/PanelPart.h"

class BonusItemInfoData;
class ItemBaseInfoData;
namespace engine {
class TextGraphic;
}

/// A parcel with its price and what lies in it. One copy shows one parcel.
class UIActivityGiftItem : public PanelPart {
 public:
  void InitShowActivityGift(const std::string& shopBuyId, Callback<void()> onBtnGiftItemClick);
  void InitGiftItems(Ref<Transform> slot, const BonusItemInfoData& line, const ItemBaseInfoData& item);

  Ref<TextGraphic> textProCoinNum;
  Ref<TextGraphic> textProDiscount;
  Ref<TextGraphic> textProPrice;
  // Places for what is no gold: up to three large ones, or else two rows that are filled by turns.
  Ref<Transform> transItemBig;
  Ref<Transform> transItemTop;
  Ref<Transform> transItemBottom;
  Ref<Button> btnGiftItemClick;

 protected:
  void OnWake() override;

 private:
  using Lines = std::vector<Shared<const BonusItemInfoData>>;
  void ShowLines(const Lines& lines);
  /// False when there is no such place.
  bool Fill(Ref<Transform> places, int at, const BonusItemInfoData& line);

  Callback<void()> _onActivityGiftItemBtnClick;
};
