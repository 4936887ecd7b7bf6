#include "ui/TextOpeningInfoSheet.h"

Shared<const TextOpeningInfoData> TextOpeningInfoSheet::GetTextOpeningInfoData(const std::string& TextId) const {
  return Find(TextId);
}
