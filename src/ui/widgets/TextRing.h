#pragma once

/// The texts of an endless wheel, where the first text follows the last one. The blank text means that nothing is
/// selected yet.
class TextRing {
 public:
  static constexpr const char* Blank = "- -";
  /// Adds the blank text before the values.
  explicit TextRing(std::vector<std::string> values);

  const std::vector<std::string>& Texts() const { return _texts; }
  /// Returns the texts in reverse order. The first text stays the first.
  std::vector<std::string> ReversedAfterFirst() const;
  /// Rotates the texts so that this text is the first one, and removes the blank text, because something is selected
  /// now. If the text is unknown, the blank text is the first one.
  void SelectAndRotateTo(const std::string& text);
  const std::string& At(int index) const;
  /// Returns the text at this index as a number, or -1 if it isn't a number.
  int NumberAt(int index) const;
  /// Returns the index of the text, or 0 if the text is unknown.
  int IndexOfOrFirst(const std::string& text) const;

 private:
  std::vector<std::string> _texts;
};
