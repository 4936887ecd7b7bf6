#pragma once
#include "config/RowSheet.h"

class TextOpeningInfoData : public TamberUtils::CSVData {
 public:
  std::string TextId;
  std::string MainText;  // text id of the caption
  float StartTime = 0;   // seconds since the start of the opening scene
  float EndTime = 0;
};

/// The captions of the opening scene.
class TextOpeningInfoSheet : public KeyedSheet<TextOpeningInfoData, &TextOpeningInfoData::TextId> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Text/TextOpeningInfo";
  TextOpeningInfoSheet() : KeyedSheet(CONFIG_PATH, 8) {}

  Shared<const TextOpeningInfoData> GetTextOpeningInfoData(const std::string& TextId) const;
};
