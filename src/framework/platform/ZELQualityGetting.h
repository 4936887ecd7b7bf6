#pragma once
#include "engine/core/DataAsset.h"
#include "framework/SimpleSingleton.h"

/// The greatest values that still count as low, and as medium.
class GameQualityConfig : public DataAsset {
 public:
  int ProcessorCountBoundaryLow = 2;
  int ProcessorFrequencyBoundaryLow = 1400;  // MHz
  int ProcessorCountBoundaryMedium = 4;
  int ProcessorFrequencyBoundaryMedium = 1500;
  int SystemMemoryLowSizeBoundary = 1500;  // MB
  int SystemMemoryMediumSizeBoundary = 3000;
  int GraphicsShaderLevelBoundary = 25;
};

/// Rates the device once, by its memory, and has frame rate and detail set to suit it.
class ZELQualityGetting : public SimpleSingleton<ZELQualityGetting> {
 public:
  enum class GameQuality { LOW, MEDIUM, HIGH };

  class CPUQualityGetting {
   public:
    enum class CPUQuality { Low, Medium, High };
    static CPUQuality CheckQuality(ZELQualityGetting& getter);
    static float CalcCpuScore(int freqMhz, int coreNum, const std::string& arch);
    static int GetMaxFrequency();  // MHz
    static std::string GetArchitecture();
  };

  void Init() override;
  PROPERTY GameQuality CurrentQuality() const;
  PROPERTY const GameQualityConfig& QualityConfig();
  /// Frame rate and detail stay as they are.
  void CheatSetGameQuality(GameQuality quality);

  void CheckGameQualityFromDevice();
  GameQuality CheckHardwareByMemorySize();
  // Other ratings, for a content update to switch to.
  GameQuality CheckHardwareByCpuAndMemory();
  GameQuality CheckHardware();

 private:
  GameQuality _currentQuality = GameQuality::LOW;
  Asset<GameQualityConfig> _qualityConfig;
};

class ZELQualitySetting : public SimpleSingleton<ZELQualitySetting> {
 public:
  void SetProjectSetting(ZELQualityGetting::GameQuality quality);
};
