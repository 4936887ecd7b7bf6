#pragma once
#include "config/RowSheet.h"

class PersonClickReactionData : public TamberUtils::CSVData {
 public:
  std::string AnimationName;  // the animation that the person is playing
  std::string TalkText;       // a text id
};

/// What a person says when the player taps them.
class PersonClickReactionSheet : public KeyedSheet<PersonClickReactionData, &PersonClickReactionData::AnimationName> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Person/PersonClickReaction";
  PersonClickReactionSheet() : KeyedSheet(CONFIG_PATH, 8) {}

  Shared<const PersonClickReactionData> GetPersonClickReactionData(const std::string& AnimationName) const;
};
