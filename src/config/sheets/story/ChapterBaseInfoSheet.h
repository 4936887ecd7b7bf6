#pragma once
#include "config/RowSheet.h"

class ChapterBaseInfoData : public TamberUtils::CSVData {
 public:
  std::string ChapterID;
  int DayCount = 0;
  std::string BonusQuest;
  std::string BonusQuestPhoto;
  bool IsFirstChapter = false;  // new players start in this chapter
  std::string NextChapter;      // empty for the last chapter
  std::string Description;
  std::string Title;
  std::string PackName;  // pack with the assets of the chapter
};

/// The chapters, in the order of the story.
class ChapterBaseInfoSheet : public KeyedSheet<ChapterBaseInfoData, &ChapterBaseInfoData::ChapterID> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Quest/ChapterBaseInfo";
  ChapterBaseInfoSheet() : KeyedSheet(CONFIG_PATH, 8) {}

  Shared<const ChapterBaseInfoData> GetChapterBaseInfoData(const std::string& ChapterID) const;
  /// Returns the chapter's position in the story, counted from 1, or 0 if the chapter doesn't exist.
  int GetChapterPageNumber(const std::string& chapterName) const;
  /// Like GetChapterPageNumber(), but uses a cache. If a chapter is listed twice, returns its last position.
  int GetChapterPageNumberFast(const std::string& chapterName, bool forceRefreshCache = false) const;

 private:
  mutable Table<std::string, int> _chapterPageNumberCache;
};
