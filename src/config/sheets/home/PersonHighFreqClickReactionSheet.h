#pragma once
#include "config/RowSheet.h"

class PersonHighFreqClickReactionData : public TamberUtils::CSVData {
 public:
  std::string TalkText;  // a text id
};

/// Texts for three or more quick taps on the main character. The character says one of them.
class PersonHighFreqClickReactionSheet
    : public KeyedSheet<PersonHighFreqClickReactionData, &PersonHighFreqClickReactionData::TalkText> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Person/PersonHighFreqClickReaction";
  PersonHighFreqClickReactionSheet() : KeyedSheet(CONFIG_PATH, 8) {}

  Shared<const PersonHighFreqClickReactionData> GetPersonHighFreqClickReactionData(const std::string& TalkText) const;
};
