#include "ui/TextOpeningInfoSheet.h"

void TextOpeningInfoData::ParseData(int64_t, int, const std::vector<std::string>& headers,
                                    const std::vector<std::string>& values) {
  TextId = ReadString("TextId", headers, values);
  MainText = ReadString("MainText", headers, values);
  StartTime = ReadFloat("StartTime", headers, values);
  EndTime = ReadFloat("EndTime", headers, values);
}

TextOpeningInfoSheet::TextOpeningInfoSheet() : IndexedSheet(CONFIG_PATH, 8) {}

std::string TextOpeningInfoSheet::KeyOf(const TextOpeningInfoData& row) const { return row.TextId; }

Shared<const TextOpeningInfoData> TextOpeningInfoSheet::GetTextOpeningInfoData(const std::string& TextId) const {
  return Find(TextId);
}
