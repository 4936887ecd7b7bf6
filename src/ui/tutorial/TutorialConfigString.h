#pragma once

/// "Class(a, f(b, c))" from the sheet, taken apart.
struct TutorialConfigString {
  /// A text of another form gives no class. There is always one argument, if only an empty one.
  static TutorialConfigString Parse(const std::string& text);

  std::string className;
  std::vector<std::string> param;
};
