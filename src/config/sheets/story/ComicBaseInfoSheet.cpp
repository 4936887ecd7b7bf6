/*
 * Returns the group of pages that share a ComicId.
 */
#include "config/sheets/story/ComicBaseInfoSheet.h"

RowGroup<ComicBaseInfoData> ComicBaseInfoSheet::GetComicBaseInfoDataList(const std::string& ComicId) const {
  return Find(ComicId);
}
