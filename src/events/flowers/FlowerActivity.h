#pragma once

/// The winning streak that grows a flower.
class FlowerActivity {
 public:
  static int GetFlowerStageForAnalysis() { return -1; }  // TODO: its stage while it is open
};
