#pragma once

/// A text id (`content`) with its last translation (`transContent`).
class TranslateString {
 public:
  explicit TranslateString(std::string textId);
  std::string Translate();
  /// Returns true if the text id is empty. Doesn't check the translation.
  bool IsNullOrEmpty() const;
  std::string ToString();

  std::string content;
  std::string transContent;
};
