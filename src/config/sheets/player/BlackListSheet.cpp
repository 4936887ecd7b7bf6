/*
 * Looks up a forbidden name as given, without changing its case.
 */
#include "config/sheets/player/BlackListSheet.h"

Shared<const BlackListData> BlackListSheet::GetBlackListData(const std::string& Name) const { return Find(Name); }

bool BlackListSheet::ContainName(const std::string& name) const { return DataDict.Has(name); }
