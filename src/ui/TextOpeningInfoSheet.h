#pragma once
#include "config/RowSheet.h"

class TextOpeningInfoData : public TamberUtils::CSVData {
 public:
  std::string TextId;
  std::string MainText;  // the id of what is shown
  float StartTime = 0;   // seconds from the beginning of the opening
  float EndTime = 0;
};

/// The captions of the opening.
class TextOpeningInfoSheet : public KeyedSheet<TextOpeningInfoData, &TextOpeningInfoData::TextId> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Text/TextOpeningInfo";
  TextOpeningInfoSheet() : KeyedSheet(CONFIG_PATH, 8) {}

  Shared<const TextOpeningInfoData> GetTextOpeningInfoData(const std::string& TextId) const;
};
