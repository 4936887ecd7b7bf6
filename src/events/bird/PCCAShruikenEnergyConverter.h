#pragma once
#include "puzzle/model/NodeType.h"

class ActivityLevelContinuePassingInfoData;
class ShruikenCollectEvent;
namespace engine {
class Image;
class RichText;
}  // namespace engine

/// The bird in the level's HUD, with a ring that shows its energy. Each special piece that goes off gives the bird
/// energy. When the ring is full and the board is idle, the bird throws planes: normal pieces turn into planes, which
/// are special pieces.
class PCCAShruikenEnergyConverter : public Component {
 public:
  static constexpr const char* Template = "Prefabs/UI/Shuriken/LevelItemConverter";

  void Init(const ActivityLevelContinuePassingInfoData& row);
  void OnCollect(const ShruikenCollectEvent& e);
  /// Called every frame. Moves the energy bar, and throws the planes when the bar is full.
  void UpdateRealScore();

  Ref<Image> RoundSlider;
  Ref<Transform> FlyTarget;
  Ref<RichText> FlyLevelText;
  float ConverterFullFillTime = 1.5f;
  float ConverterRollbackTime = 0.5f;
  float CollectingTime = 0.85f;

  // CurrentScore counts new energy at once. The ring shows RenderValue, which grows towards RenderValueTarget when the
  // bolt that carries the energy arrives.
  int CurrentScore = 0;
  float RenderValue = 0;
  float RenderValueTarget = 0;
  int ShootingEffectCount = 0;

 protected:
  void OnFrame() override;

 private:
  void ThrowPlanesOntoBoard();

  Shared<const ActivityLevelContinuePassingInfoData> _config;
  Table<NodeType, int> _scoreDic;
  bool _isThrowing = false;
};
