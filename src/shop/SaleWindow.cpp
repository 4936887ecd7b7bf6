#include "shop/SaleWindow.h"

#include "clock/TimeUtility.h"
#include "config/sheets/shop/PackPushConfigSheet.h"
#include "player/Lists.h"

std::optional<SaleWindow> SaleWindow::Of(const PackPushConfigData& rule) {
  constexpr const char* Form = "yyyy/MM/dd/HH/mm/ss";
  auto open = Date::Read(rule.OpenTime, Form), close = Date::Read(rule.CloseTime, Form);
  return open && close ? std::optional(SaleWindow{*open, *close}) : std::nullopt;
}

SaleWindow::Now SaleWindow::CurrentPhase() const {
  const Date now = Date::LocalNow();
  return now < open ? Now::Before : now > close ? Now::After : Now::Within;
}

int SaleWindow::EndOnGameClock() const {
  const int64_t left = close.UnixFromLocal() - Date::LocalNow().UnixFromLocal();
  return SaturatedSum(TimeUtility::GetTimeStamp(), left);
}
