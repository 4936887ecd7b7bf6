/*
 * Looks up the reply to a tap by the animation that the person is playing.
 */
#include "config/sheets/home/PersonClickReactionSheet.h"

Shared<const PersonClickReactionData> PersonClickReactionSheet::GetPersonClickReactionData(
    const std::string& AnimationName) const {
  return Find(AnimationName);
}
