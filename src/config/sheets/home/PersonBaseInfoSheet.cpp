/*
 * Looks up the base data of one person or animal by id.
 */
#include "config/sheets/home/PersonBaseInfoSheet.h"

Shared<const PersonBaseInfoData> PersonBaseInfoSheet::GetPersonBaseInfoData(const std::string& PersonId) const {
  return Find(PersonId);
}
