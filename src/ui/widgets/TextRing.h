#pragma once

/// The texts of an endless wheel, round and round. The blank stands for what is not chosen yet.
class TextRing {
 public:
  static constexpr const char* Blank = "- -";
  /// The blank comes before the values.
  explicit TextRing(std::vector<std::string> values);

  const std::vector<std::string>& Texts() const { return _texts; }
  /// The same ring the other way round.
  std::vector<std::string> Reversed() const;
  /// Begins with this text, and drops the blank. An unknown text leads to the blank.
  void TurnTo(const std::string& text);
  const std::string& At(int index) const;
  /// -1 for what is no number.
  int NumberAt(int index) const;
  /// 0 for an unknown text.
  int IndexOf(const std::string& text) const;

 private:
  std::vector<std::string> _texts;
};
