#pragma once

/// A condition or an action from the data of a tutorial, such as "Class(a, f(b, c))", split into the class name and its
/// arguments.
struct TutorialConfigString {
  /// If the text has another format, `className` is empty. `param` always has at least one entry, which may be empty.
  static TutorialConfigString Parse(const std::string& text);

  std::string className;
  std::vector<std::string> param;
};
