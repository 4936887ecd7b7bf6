#pragma once
#include "config/RowSheet.h"

class ChapterBaseInfoData : public TamberUtils::CSVData {
 public:
  std::string ChapterID;
  int DayCount = 0;
  std::string BonusQuest;
  std::string BonusQuestPhoto;
  bool IsFirstChapter = false;  // where a new player starts
  std::string NextChapter;      // empty behind the last
  std::string Description;
  std::string Title;
  std::string PackName;  // the pack that holds its assets
};

/// The chapters, in the order of the story.
class ChapterBaseInfoSheet : public KeyedSheet<ChapterBaseInfoData, &ChapterBaseInfoData::ChapterID> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Quest/ChapterBaseInfo";
  ChapterBaseInfoSheet() : KeyedSheet(CONFIG_PATH, 8) {}

  Shared<const ChapterBaseInfoData> GetChapterBaseInfoData(const std::string& ChapterID) const;
  /// Its place in the story, from 1; 0 for a chapter that is not there.
  int GetChapterPageNumber(const std::string& chapterName) const;
  /// The same without a search. Of a chapter that is listed twice it gives the last place.
  int GetChapterPageNumberFast(const std::string& chapterName, bool forceRefreshCache = false) const;

 private:
  mutable Table<std::string, int> _chapterPageNumberCache;
};
