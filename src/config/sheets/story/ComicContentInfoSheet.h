#pragma once
#include "config/RowSheet.h"

class ComicContentInfoData : public TamberUtils::CSVData {
 public:
  std::string Content;
  std::string Person;
  std::optional<std::string> Active;
  int Position = 0;
  std::optional<std::string> Emotion;
  std::optional<std::string> EmotionBack;
  std::optional<std::string> EmotionColor;
  std::optional<std::string> EmotionSymbol;
  std::optional<std::string> TalkPopContent;
  std::vector<std::string> AnimationName;
  std::optional<std::string> TexBackground;
  std::optional<std::string> EmotionExtraBackground;
};

/// The characters on each page of a comic, and what they say.
class ComicContentInfoSheet : public GroupedSheet<ComicContentInfoData, &ComicContentInfoData::Content> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Comic/ComicContentInfo";
  ComicContentInfoSheet() : GroupedSheet(CONFIG_PATH, 5000) {}

  RowGroup<ComicContentInfoData> GetComicContentInfoDataList(const std::string& Content) const;
  /// Returns the `Content` keys of the rows whose person and emotion both occur in `comicName`. Ignores letter case.
  /// Skips rows in which the person fades.
  std::vector<std::string> GetContentBelongings(const std::string& comicName) const;
};
