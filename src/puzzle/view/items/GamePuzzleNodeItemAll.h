#pragma once
#include "puzzle/elements/items/PuzzleItemNodeAll.h"
#include "puzzle/view/nodes/GamePuzzleNodeItem.h"

namespace engine {
class ParticleSystem;
}

/// The view of the rainbow ball, which removes all pieces of one colour. The ball spins, hits its targets with rays one
/// after another, and bursts.
class GamePuzzleNodeItemAll : public GamePuzzleNodeItem {
 public:
  std::string ItemName() const override { return "ItemFive"; }
  void DoPop(PuzzlePoppingMethod& method, Callback<void()> finishCallBack) override;
  void Reset() override;
  void UnloadEffs() override;
  void PauseNodeIdleEffect(bool withScale) override;
  void PlayNodeIdleEffect(bool withScale) override;
  /// Gives the idle particles the same alpha as the board.
  void UpdateAlpha();
  /// Shifts the idle particles to the side opposite to `dir`, and moves `trans` towards `dir`.
  void SetItemAllPivot(Ref<Transform> trans, PuzzleDir dir);

  void StartWaitAnim();
  bool IsPlayWaitAnim() const;
  /// Creates the ray to `target` and returns it. Doesn't store the ray.
  PuzzleItemNodeAll::RayTracing AddRayTarget(PuzzleNodeInstance& target, int index) const;
  /// Updates the state of a ray. Returns true if the ray has finished.
  bool UpdateRay(PuzzleItemNodeAll::RayTracing& ray);
  /// Plays the burst of the ball and of all pieces that its rays have hit, then calls back.
  void OnStartRealPop(const std::vector<PuzzleItemNodeAll::RayTracing>& rayList, Callback<void()> animCompleteCB);

  // Idle particles. EffectNormal is the usual effect. EffectComplex plays now and then, on only one piece of the board
  // at a time.
  Ref<ParticleSystem> EffectNormal;
  Ref<ParticleSystem> EffectComplex;
  bool IsPlayingComplexEffect = false;
  int Probability = 0;  // chance of EffectComplex, in percent
  float EffectTime = 2;
  Vector2 ParticleEffectRectSize;
  float ParticPivot = -0.6f;

 protected:
  void OnFrame() override;

 private:
  /// Starts one of the two idle effects, chosen at random.
  void InitEffect();
  void ResetEffect();
  void PlayIdleEffect(bool complex);
  /// True if the ball turns its targets into special pieces.
  bool NeedChange() const;
  /// Turns the target into a special piece if NeedChange() is true and the target allows it.
  void OnRayArrived(PuzzleItemNodeAll::RayTracing& ray);
  void PlayFinalPopEffect(const std::vector<PuzzleItemNodeAll::RayTracing>& rayList);
  void DestoryRotateEffect();

  Ref<ParticleSystem> EffectObject;  // the current effect: EffectNormal or EffectComplex
  float _playedEffectTime = 0;
  bool _pauseIdle = false;
  Ref<SceneObject> _rotateEffectObj;
  double _startPopTime = 0;
  /// The cell from which the rays start. Stored, because the piece may have left it by then.
  FastVector2Int _startPopCoord;
};
