#pragma once
#include "puzzle/model/NodeType.h"

class ActivityLevelContinuePassingInfoData;
class ShruikenCollectEvent;
namespace engine {
class Image;
class RichText;
}  // namespace engine

/// The bird in the bars of a level. Special pieces that go off fill its ring; when that is full and the board rests, it
/// throws planes onto plain pieces.
class PCCAShruikenEnergyConverter : public Component {
 public:
  static constexpr const char* Template = "Prefabs/UI/Shuriken/LevelItemConverter";

  void Init(const ActivityLevelContinuePassingInfoData& row);
  void OnCollect(const ShruikenCollectEvent& e);
  void UpdateRealScore();

  Ref<Image> RoundSlider;
  Ref<Transform> FlyTarget;
  Ref<RichText> FlyLevelText;
  float ConverterFullFillTime = 1.5f;
  float ConverterRollbackTime = 0.5f;
  float CollectingTime = 0.85f;

  // The ring shows energy only once its bolt has arrived.
  int CurrentScore = 0;
  float RenderValue = 0;
  float RenderValueTarget = 0;
  int ShootingEffectCount = 0;

 protected:
  void OnFrame() override;

 private:
  void Throw();

  Shared<const ActivityLevelContinuePassingInfoData> _config;
  Table<NodeType, int> _scoreDic;
  bool _isThrowing = false;
};
