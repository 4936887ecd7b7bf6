/*
 * Looks up one group of interchangeable animations by the id of the group.
 */
#include "config/sheets/home/DupAnimationInfoSheet.h"

Shared<const DupAnimationInfoData> DupAnimationInfoSheet::GetDupAnimationInfoData(
    const std::string& DupAnimationId) const {
  return Find(DupAnimationId);
}
