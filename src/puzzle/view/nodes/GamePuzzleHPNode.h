#pragma once
#include "puzzle/view/nodes/GamePuzzleNode.h"

namespace engine {
class ClipPlayer;
class Sprite;
}  // namespace engine

/// The view of a piece that takes several hits, and shows how many hit points are left.
class GamePuzzleHPNode : public GamePuzzleNode {
 public:
  void Reset() override;
  void DoHurt(PuzzlePoppingMethod& popMethod) override;
  void DoPop(PuzzlePoppingMethod& popMethod, Callback<void()> finishCallback) override;
  void DoInfluenceAni(const InfluenceParam& influPara) override;

  /// Updates the picture to the current hit points.
  virtual void SetHPScene();
  virtual Asset<Sprite> GetCurrentHPTexture() const;
  /// Returns the effect of the current hit, or an empty string if there is none.
  virtual std::string GetPoppingEffName() const;
  virtual void OnHPDown();

  std::vector<Asset<Sprite>> HPTextures;     // indexed by hit points - 1
  std::vector<std::string> PopEffectName;    // indexed by the hit points after the hit
  std::vector<std::string> ClickEffectName;  // indexed by hit points - 1
  Ref<ClipPlayer> ClickAni;
  WwiseAudioManager::EventType ClickEvent{};
  WwiseAudioManager::EventType WindEvent{};
  WwiseAudioManager::EventType HurtEvent{};
  WwiseAudioManager::EventType PopEvent{};

 protected:
  int HitPoint() const;
};
