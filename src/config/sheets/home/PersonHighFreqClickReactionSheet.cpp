/*
 * Looks up a text for rapid taps by its text id, which is the row's only field.
 */
#include "config/sheets/home/PersonHighFreqClickReactionSheet.h"

Shared<const PersonHighFreqClickReactionData> PersonHighFreqClickReactionSheet::GetPersonHighFreqClickReactionData(
    const std::string& TalkText) const {
  return Find(TalkText);
}
