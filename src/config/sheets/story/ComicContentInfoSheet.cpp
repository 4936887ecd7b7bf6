/*
 * Gets the rows of a content key, and finds the keys that fit a comic's name.
 */
#include "config/sheets/story/ComicContentInfoSheet.h"

RowGroup<ComicContentInfoData> ComicContentInfoSheet::GetComicContentInfoDataList(const std::string& Content) const {
  return Find(Content);
}

std::vector<std::string> ComicContentInfoSheet::GetContentBelongings(const std::string& comicName) const {
  const std::string name = ToLower(comicName);
  auto occurs = [&](const std::string& word) { return name.find(ToLower(word)) != std::string::npos; };
  std::vector<std::string> contents;
  for (const auto& row : DataArray) {
    // Emotion must be checked here because it is dereferenced below. A missing Active doesn't
    // count as fading.
    if (!row->Emotion || EqualsIgnoreCase(row->Active.value_or(""), "fade")) continue;
    // The name "AnnaHappy" matches person "anna" with emotion "happy". Each key is added once.
    if (occurs(row->Person) && occurs(*row->Emotion) && std::ranges::count(contents, row->Content) == 0)
      contents.push_back(row->Content);
  }
  return contents;
}
