#pragma once

/// The construction event, whose tokens buy decorations.
class ConstructConfigurableActivity : public Tracked {
 public:
  std::string GetLevelAnalysisInfo() const { return ""; }  // TODO: its tag while it is open
};
