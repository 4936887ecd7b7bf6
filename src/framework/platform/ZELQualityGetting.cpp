#include "framework/platform/ZELQualityGetting.h"

#include "content/GameAssetManager.h"
#include "engine/draw/Display.h"
#include "engine/draw/materials/Shader.h"
#include "engine/files/Device.h"

namespace {

#ifdef __arm__
constexpr const char* Architecture = "arm7";
#elif defined(__aarch64__)
constexpr const char* Architecture = "arm8";
#else
constexpr const char* Architecture = "";
#endif

}  // namespace

void ZELQualityGetting::Init() {
  CheckGameQualityFromDevice();
  ZELQualitySetting::Instance()->SetProjectSetting(_currentQuality);
}

ZELQualityGetting::GameQuality ZELQualityGetting::CurrentQuality() const { return _currentQuality; }

const GameQualityConfig& ZELQualityGetting::QualityConfig() {
  if (!_qualityConfig)
    _qualityConfig = GameAssetManager::Instance()->LoadUnRecycleAsset<GameQualityConfig>("GameQualityConfig");
  if (!_qualityConfig) _qualityConfig = Asset<GameQualityConfig>::Make();
  return *_qualityConfig;
}

void ZELQualityGetting::CheatSetGameQuality(GameQuality quality) { _currentQuality = quality; }

void ZELQualityGetting::CheckGameQualityFromDevice() { _currentQuality = CheckHardwareByMemorySize(); }

ZELQualityGetting::GameQuality ZELQualityGetting::CheckHardwareByMemorySize() {
  int memory = Device::Facts().MemoryMb;
  if (memory <= QualityConfig().SystemMemoryLowSizeBoundary) return GameQuality::LOW;
  return memory <= QualityConfig().SystemMemoryMediumSizeBoundary ? GameQuality::MEDIUM : GameQuality::HIGH;
}

ZELQualityGetting::GameQuality ZELQualityGetting::CheckHardwareByCpuAndMemory() {
  using enum CPUQualityGetting::CPUQuality;
  auto cpu = CPUQualityGetting::CheckQuality(*this);
  GameQuality byMemory = CheckHardwareByMemorySize();
  if (cpu == Low || byMemory == GameQuality::LOW) return GameQuality::LOW;
  return cpu == Medium ? byMemory : GameQuality::HIGH;
}

ZELQualityGetting::GameQuality ZELQualityGetting::CheckHardware() {
  const GameQualityConfig& config = QualityConfig();
  const DeviceFacts& device = Device::Facts();
  bool strong = device.ProcessorCount > config.ProcessorCountBoundaryLow &&
                device.ProcessorMhz > config.ProcessorFrequencyBoundaryLow &&
                device.MemoryMb > config.SystemMemoryLowSizeBoundary &&
                Display::ShaderLevel > config.GraphicsShaderLevelBoundary;
  return strong ? GameQuality::HIGH : GameQuality::LOW;
}

ZELQualityGetting::CPUQualityGetting::CPUQuality ZELQualityGetting::CPUQualityGetting::CheckQuality(
    ZELQualityGetting& getter) {
  const GameQualityConfig& config = getter.QualityConfig();
  float score = CalcCpuScore(GetMaxFrequency(), Device::Facts().ProcessorCount, GetArchitecture());
  if (score <= CalcCpuScore(config.ProcessorFrequencyBoundaryLow, config.ProcessorCountBoundaryLow, "arm7"))
    return CPUQuality::Low;
  if (score <= CalcCpuScore(config.ProcessorFrequencyBoundaryMedium, config.ProcessorCountBoundaryMedium, "arm7"))
    return CPUQuality::Medium;
  return CPUQuality::High;
}

float ZELQualityGetting::CPUQualityGetting::CalcCpuScore(int freqMhz, int coreNum, const std::string& arch) {
  float power = (arch == "arm8" ? 3.f : 2.f) * (std::sqrt(static_cast<float>(coreNum)) * static_cast<float>(freqMhz));
  return power * (power * 0.00035f);
}

int ZELQualityGetting::CPUQualityGetting::GetMaxFrequency() { return Device::Facts().ProcessorMhz; }

std::string ZELQualityGetting::CPUQualityGetting::GetArchitecture() { return Architecture; }

void ZELQualitySetting::SetProjectSetting(ZELQualityGetting::GameQuality quality) {
  bool low = quality == ZELQualityGetting::GameQuality::LOW;
  if (low) Display::SetQuality(0);
  Application::SetTargetFrameRate(low ? 45 : 60);
  Shaders::SetGreatestDetail(low ? 200 : 600);
  Log::Info("[ZELQualitySetting] targetFrameRate = {0}", Application::TargetFrameRate());
}
