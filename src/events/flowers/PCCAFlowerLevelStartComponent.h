#pragma once
#include "events/flowers/FlowerActivity.h"
#include "events/widgets/EventPendant.h"

namespace engine {
class Image;
class Sprite;
}  // namespace engine

/// The flower box beside the panels before and after a level.
class PCCAFlowerLevelStartComponent : public EventPendant<FlowerActLevelStartComponentData> {
 public:
  PCCAFlowerLevelStartComponent();
  void Init() override;
  /// After a win that has brought it on, it blooms.
  void OnSettleAnim(Ref<Transform> giftNode) override;
  bool HasNews() const override;
  /// The box as it looks on that level, and what it puts on the board.
  void ShowFlower(const std::string& imageType, int boostImageIndex);

  static constexpr const char* FlowerLevelPathPrefix = "Prefabs/UI/Flower/BuffImage/";
  Ref<Transform> FlowerLevelImageRoot;
  Ref<Image> BuffBoostImage;
  std::vector<Asset<Sprite>> BuffBoostImageSprites;  // by the flowers' level
  Ref<RichText> WinsText;
  Ref<SceneObject> SettleFxNode;
  float SettleChangeDelay = 0.1f;
};
