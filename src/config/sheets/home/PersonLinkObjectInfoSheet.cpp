/*
 * Looks up the set of held objects for one link id.
 */
#include "config/sheets/home/PersonLinkObjectInfoSheet.h"

Shared<const PersonLinkObjectInfoData> PersonLinkObjectInfoSheet::GetPersonLinkObjectInfoData(
    const std::string& LinkId) const {
  return Find(LinkId);
}
