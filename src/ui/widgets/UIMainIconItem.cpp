#include "ui/widgets/UIMainIconItem.h"

#include "clock/TimeUtility.h"
#include "engine/ui/Control.h"
#include "engine/ui/TextGraphic.h"
#include "shop/SpecialOfferGiftUserData.h"
#include "ui/panels/PanelPart.h"

void UIMainIconItem::InitButton(Callback<void()> onClick) {
  const bool isFirst = !_btnOnClickAction;
  _btnOnClickAction = std::move(onClick);
  if (isFirst) MainIconBtn->Clicked.Add({this, &UIMainIconItem::OnClick});
}

void UIMainIconItem::OnClick() { _btnOnClickAction(); }

void UIMainIconItem::SetTipContent(const std::string& text) { PanelPart::Show(TxtTipContent, text); }

void UIMainIconItem::SetTimeEndStamp(int timeStamp) { _endTimeStamp = timeStamp; }

void UIMainIconItem::UpdateRecTime(Callback<void()> onOver) {
  const int left = _endTimeStamp - TimeUtility::GetTimeStamp();
  if (left > 0) return SetTipContent(TimeUtility::FormatActivityRecTimeV2(left));
  _endTimeStamp = 0;
  onOver();
}

void UIMainIconItem::UpdateRecTime(const SpecialOfferGiftUserData& offer, Callback<void()> onOver) {
  _endTimeStamp = offer.StayTimeEndStamp;
  UpdateRecTime(std::move(onOver));
}
