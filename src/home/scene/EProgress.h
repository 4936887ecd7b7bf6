#pragma once

/// Steps of the loading bar, in percent.
enum class EProgress {
  Step_5 = 5,
  Step_10 = 10,
  Step_15 = 15,
  Step_20 = 20,
  Step_25 = 25,
  Step_30 = 30,
  Step_40 = 40,
  Step_50 = 50,
  Step_60 = 60,
  Step_70 = 70,
  Step_80 = 80,
  Step_85 = 85,
  Step_90 = 90,
  Step_95 = 95,
  Step_100 = 100
};

struct EProgressExtension {
  static int ToInt(EProgress progress) { return static_cast<int>(progress); }
};
