#pragma once
#include "puzzle/view/nodes/GamePuzzleNode.h"

namespace engine {
class ClipPlayer;
class Sprite;
}  // namespace engine

/// The view of a piece that takes several hits, and shows how many are left.
class GamePuzzleHPNode : public GamePuzzleNode {
 public:
  void Reset() override;
  void DoHurt(PuzzlePoppingMethod& popMethod) override;
  void DoPop(PuzzlePoppingMethod& popMethod, Callback<void()> finishCallback) override;
  void DoInfluenceAni(const InfluenceParam& influPara) override;

  /// Shows the hit points that it has now.
  virtual void SetHPScene();
  virtual Asset<Sprite> GetCurrentHPTexture() const;
  /// Empty for none.
  virtual std::string GetPoppingEffName() const;
  virtual void OnHPDown();

  std::vector<Asset<Sprite>> HPTextures;     // the first for one hit point
  std::vector<std::string> PopEffectName;    // the first for none left
  std::vector<std::string> ClickEffectName;  // the first for one hit point
  Ref<ClipPlayer> ClickAni;
  WwiseAudioManager::EventType ClickEvent{};
  WwiseAudioManager::EventType WindEvent{};
  WwiseAudioManager::EventType HurtEvent{};
  WwiseAudioManager::EventType PopEvent{};

 protected:
  int HitPoint() const;
};
