#pragma once

/// A text by its id, with what it said when it was last asked.
class TranslateString {
 public:
  explicit TranslateString(std::string textId);
  std::string Translate();
  bool IsNullOrEmpty() const;
  std::string ToString();

  std::string content;
  std::string transContent;
};
