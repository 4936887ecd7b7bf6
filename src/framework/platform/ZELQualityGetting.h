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
    /// The scores that the boundaries stand for, once.
    static void Init(ZELQualityGetting& getter);
    static CPUQuality CheckQuality(ZELQualityGetting& getter);
    static float CalcCpuScore(int freqMhz, int coreNum, const std::string& arch);
    static int GetMaxFrequency();  // MHz
    static std::string GetArchitecture();

    static inline float LowScore = 0;
    static inline float MediumScore = 0;

   private:
    static inline bool _isInitialized = false;
  };

  void Init() override;
  PROPERTY GameQuality CurrentQuality() const;
  PROPERTY const GameQualityConfig& QualityConfig();
  /// Frame rate and detail stay as they are.
  void CheatSetGameQuality(GameQuality quality);

  void CheckGameQualityFromDevice();
  /// Each tells whether it could rate the device.
  bool CheckHardwareByMemorySize(GameQuality& quality);
  // Other ratings, for a content update to switch to.
  bool CheckHardwareByCpuAndMemory(GameQuality& quality);
  bool CheckHardware(GameQuality& quality);
  bool CheckHardware_IOS(GameQuality& quality);

 private:
  GameQuality _currentQuality = GameQuality::LOW;
  Asset<GameQualityConfig> _qualityConfig;
};

class ZELQualitySetting : public SimpleSingleton<ZELQualitySetting> {
 public:
  void SetProjectSetting(ZELQualityGetting::GameQuality quality);
};
