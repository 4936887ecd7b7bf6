#pragma once
#include "engine/core/DataAsset.h"
#include "framework/SimpleSingleton.h"

/// Thresholds for rating a device. Values up to ...Low count as low quality, values up to ...Medium as medium.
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

/// Rates the device by the size of its memory as soon as this manager is created, and sets the frame rate and the
/// graphics detail accordingly.
class ZELQualityGetting : public SimpleSingleton<ZELQualityGetting> {
 public:
  enum class GameQuality { LOW, MEDIUM, HIGH };

  class CPUQualityGetting {
   public:
    enum class CPUQuality { Low, Medium, High };
    /// Calculates LowScore and MediumScore from the thresholds in GameQualityConfig. Only the first call has an effect.
    static void Init(ZELQualityGetting& getter);
    static CPUQuality CheckQuality(ZELQualityGetting& getter);
    static float CalcCpuScore(int freqMhz, int coreNum, const std::string& arch);
    static int GetMaxFrequency();  // in MHz
    /// Returns "arm7" or "arm8", or an empty text for other processors.
    static std::string GetArchitecture();

    static inline float LowScore = 0;
    static inline float MediumScore = 0;

   private:
    static inline bool _isInitialized = false;
  };

  void Init() override;
  PROPERTY GameQuality CurrentQuality() const;
  PROPERTY const GameQualityConfig& QualityConfig();
  /// Only changes the rating. Frame rate and graphics detail stay as they are.
  void CheatSetGameQuality(GameQuality quality);

  void CheckGameQualityFromDevice();
  /// Writes the rating to `quality`. Always returns true.
  bool CheckHardwareByMemorySize(GameQuality& quality);
  // Other ways to rate a device. C++ doesn't call them, but a hot fix can. CheckHardware_IOS() doesn't change
  // `quality`.
  bool CheckHardwareByCpuAndMemory(GameQuality& quality);
  bool CheckHardware(GameQuality& quality);
  bool CheckHardware_IOS(GameQuality& quality);

 private:
  GameQuality _currentQuality = GameQuality::LOW;
  Asset<GameQualityConfig> _qualityConfig;
};

class ZELQualitySetting : public SimpleSingleton<ZELQualitySetting> {
 public:
  /// Sets the frame rate and the graphics detail for this quality.
  void SetProjectSetting(ZELQualityGetting::GameQuality quality);
};
