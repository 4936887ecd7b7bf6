/*
 * Looks up a double-tap text by its text id, which is the row's only field.
 */
#include "config/sheets/home/PersonDoubleClickReactionSheet.h"

Shared<const PersonDoubleClickReactionData> PersonDoubleClickReactionSheet::GetPersonDoubleClickReactionData(
    const std::string& TalkText) const {
  return Find(TalkText);
}
