/*
 * Indexes the rows of a JSON list by resource path. InitDictionary fills the table that the getter
 * reads.
 */
#include "config/sheets/ResourceToPackInfoSheet.h"

void ResourceToPackInfoSheet::InitDictionary() {
  std::erase(DataArray, nullptr);  // the JSON list may contain null
  // Each row is dereferenced here, so the null entries must be gone before this loop.
  for (const auto& row : DataArray) DataDict.Set(row->ResourcePath, row);
}

Shared<const ResourceToPackInfoData> ResourceToPackInfoSheet::GetResourceToPackInfoData(
    const std::string& ResourcePath) const {
  return DataDict.Get(ResourcePath);
}
