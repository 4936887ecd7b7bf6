/*
 * Declares the pages of comics, grouped by ComicId because a comic can have several. The Content
 * of a page leads on to its rows in ComicContentInfoSheet.
 */
#pragma once
#include "config/RowSheet.h"

class ComicBaseInfoData : public TamberUtils::CSVData {
 public:
  std::string ComicId;
  std::string Content;  // key in ComicContentInfoSheet
  std::string Background;
};

/// The pages of each comic.
class ComicBaseInfoSheet : public GroupedSheet<ComicBaseInfoData, &ComicBaseInfoData::ComicId> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Comic/ComicBaseInfo";
  ComicBaseInfoSheet() : GroupedSheet(CONFIG_PATH, 5000) {}

  RowGroup<ComicBaseInfoData> GetComicBaseInfoDataList(const std::string& ComicId) const;
};
