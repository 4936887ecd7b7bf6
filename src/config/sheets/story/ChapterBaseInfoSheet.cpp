/*
 * Finds chapters by id and converts a chapter id to its page number, either by a scan or through a
 * cache.
 */
#include "config/sheets/story/ChapterBaseInfoSheet.h"

Shared<const ChapterBaseInfoData> ChapterBaseInfoSheet::GetChapterBaseInfoData(const std::string& ChapterID) const {
  return Find(ChapterID);
}

int ChapterBaseInfoSheet::GetChapterPageNumber(const std::string& chapterName) const {
  for (int page = 1; const auto& row : DataArray) {
    if (row->ChapterID == chapterName) return page;
    ++page;
  }
  return 0;
}

int ChapterBaseInfoSheet::GetChapterPageNumberFast(const std::string& chapterName, bool forceRefreshCache) const {
  // The cache is filled on first use. If the rows change later, it stays as it is until a caller
  // passes forceRefreshCache.
  if (forceRefreshCache || _chapterPageNumberCache.Empty()) {
    _chapterPageNumberCache.Clear();
    for (int page = 1; const auto& row : DataArray) _chapterPageNumberCache.Set(row->ChapterID, page++);
  }
  return _chapterPageNumberCache.Get(chapterName);
}
