#pragma once
#include "config/RowSheet.h"

class PersonDoubleClickReactionData : public TamberUtils::CSVData {
 public:
  std::string TalkText;  // a text id
};

/// Texts for two quick taps on the main character. The character says one of them.
class PersonDoubleClickReactionSheet
    : public KeyedSheet<PersonDoubleClickReactionData, &PersonDoubleClickReactionData::TalkText> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Person/PersonDoubleClickReaction";
  PersonDoubleClickReactionSheet() : KeyedSheet(CONFIG_PATH, 8) {}

  Shared<const PersonDoubleClickReactionData> GetPersonDoubleClickReactionData(const std::string& TalkText) const;
};
