#pragma once
#include "config/RowSheet.h"

class TextOpeningInfoData : public TamberUtils::CSVData {
 public:
  void ParseData(int64_t index, int fieldCount, const std::vector<std::string>& headers,
                 const std::vector<std::string>& values) override;

  std::string TextId;
  std::string MainText;  // the id of what is shown
  float StartTime = 0;   // seconds from the beginning of the opening
  float EndTime = 0;
};

/// The captions of the opening.
class TextOpeningInfoSheet : public KeyedSheet<TextOpeningInfoData> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Text/TextOpeningInfo";
  TextOpeningInfoSheet();

  Shared<const TextOpeningInfoData> GetTextOpeningInfoData(const std::string& TextId) const;

 protected:
  std::string KeyOf(const TextOpeningInfoData& row) const override;
};
