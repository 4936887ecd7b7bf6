#pragma once

/// The looks of the side-line events.
class SublineConstructTheme {
 public:
  static bool CanEnableAct(const std::string& id) { return id == "Act_SublineConstruct_Hawaii_2020"; }
  // TODO: the theme's life item and panels
};
