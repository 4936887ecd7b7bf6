#pragma once
#include "puzzle/elements/items/PuzzleItemNodeAll.h"
#include "puzzle/view/nodes/GamePuzzleNodeItem.h"

namespace engine {
class ParticleSystem;
}

/// The view of the colour-all piece: it spins, strikes its targets one after the other, and bursts.
class GamePuzzleNodeItemAll : public GamePuzzleNodeItem {
 public:
  std::string ItemName() const override { return "ItemFive"; }
  void DoPop(PuzzlePoppingMethod& method, Callback<void()> finishCallBack) override;
  void Reset() override;
  void UnloadEffs() override;
  void PauseNodeIdleEffect(bool withScale) override;
  void PlayNodeIdleEffect(bool withScale) override;
  /// Its sparkles fade with the board.
  void UpdateAlpha();
  /// Its sparkles gather at that side, and the given place moves the other way.
  void SetItemAllPivot(Ref<Transform> trans, PuzzleDir dir);

  void StartWaitAnim();
  bool IsPlayWaitAnim() const;
  PuzzleItemNodeAll::RayTracing AddRayTarget(PuzzleNodeInstance& target, int index) const;
  /// Whether it is over.
  bool UpdateRay(PuzzleItemNodeAll::RayTracing& ray);
  void OnStartRealPop(const std::vector<PuzzleItemNodeAll::RayTracing>& rayList, Callback<void()> animCompleteCB);

  // It sparkles plainly, or now and then richly: one piece of a board at a time.
  Ref<ParticleSystem> EffectNormal;
  Ref<ParticleSystem> EffectComplex;
  bool IsPlayingComplexEffect = false;
  int Probability = 0;  // percent
  float EffectTime = 2;
  Vector2 ParticleEffectRectSize;
  float ParticPivot = -0.6f;

 protected:
  void OnFrame() override;

 private:
  void InitEffect();
  void ResetEffect();
  void ShowEffect(bool complex);
  bool NeedChange() const;
  void Strike(PuzzleItemNodeAll::RayTracing& ray);
  void PlayFinalPopEffect(const std::vector<PuzzleItemNodeAll::RayTracing>& rayList);
  void DestoryRotateEffect();

  Ref<ParticleSystem> EffectObject;  // the one that is shown
  float _playedEffectTime = 0;
  bool _pauseIdle = false;
  Ref<SceneObject> _rotateEffectObj;
  double _startPopTime = 0;
  FastVector2Int _startPopCoord;  // the rays come from here, even when its piece has gone meanwhile
};
