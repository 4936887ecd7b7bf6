#pragma once
#include "events/flowers/FlowerActivity.h"
#include "events/widgets/EventPendant.h"

namespace engine {
class Image;
class Sprite;
}  // namespace engine

/// The flower box on the panels before and after a level.
class PCCAFlowerLevelStartComponent : public EventPendant<FlowerActLevelStartComponentData> {
 public:
  PCCAFlowerLevelStartComponent();
  void Init() override;
  /// Plays the blooming animation if the win has reached a new step of the streak.
  void OnSettleAnim(Ref<Transform> giftNode) override;
  bool HasWinResultToShow() const override;
  /// Shows the flower box at a step of the streak, and the special pieces that it puts on the board.
  void ShowFlower(const std::string& imageType, int boostImageIndex);

  static constexpr const char* FlowerLevelPathPrefix = "Prefabs/UI/Flower/BuffImage/";
  Ref<Transform> FlowerLevelImageRoot;
  Ref<Image> BuffBoostImage;
  std::vector<Asset<Sprite>> BuffBoostImageSprites;  // indexed by the streak's step
  Ref<RichText> WinsText;
  Ref<SceneObject> SettleFxNode;
  float SettleChangeDelay = 0.1f;
};
