#pragma once

/// Names that lists from outside bring, before they are joined to a folder of ours.
struct SafeName {
  /// Whether a file of this name lies below any folder that it is joined to. One that does not leaves a log line,
  /// which tells the list it came from.
  static bool Check(const std::string& name, const std::string& list);
};
