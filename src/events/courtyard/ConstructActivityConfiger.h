#pragma once

/// The fixed values of the construction event.
class ConstructActivityConfiger {
 public:
  static std::string GetActId() { return ""; }  // TODO: the event that was set up last
};
