#pragma once

namespace engine {
class Animator;
class ClipPlayer;
class FlipBook;
class ParticleSystem;
class SkeletonSprite;
class Trail;
}  // namespace engine
class AlphaMask;
class AnimationPositionLerp;
class AudioInFx;

/// The root of an effect: starts all that moves below it, and knows when that has finished. One that loops or has a
/// trail ends only when it is disposed of.
class FxObject : public Component {
 public:
  void Dispose();
  /// Without waiting for particles and trails.
  void DisposeImmediate();
  /// After the spawn: when it has finished it stays, until QuickDisposeFx.
  void SetAsManualDespawn();
  /// At the present distance.
  void SetFollowTarget(Ref<Transform> target);
  void SetAnimationPositionLerp(const std::string& name, int index, Vector3 worldPos);
  /// Under the object's parent, as large and as turned as it.
  void TakePlaceOf(Ref<SceneObject> object);
  /// Right on the holder, and as large.
  static void Hang(Ref<SceneObject> object, Ref<SceneObject> holder);
  void ResetAlphaMasks();
  /// Who keeps an effect keeps this too: with another count the pool has given it to somebody else.
  int SpawnCount() const { return _spawnCount; }

  // The pool calls these two by name.
  void OnSpawned();
  void OnDespawned();
  void CallManualDespawn();
  void SetDestroyReady();
  /// It has finished.
  virtual bool CheckDestroy(bool isDebug);
  void CheckDestroyMenu();
  /// It never finishes by itself.
  bool IsEndless() const;
  void FindFxComponents();

  std::vector<Ref<FlipBook>> HTSpriteSheetArray;
  std::vector<Ref<ClipPlayer>> AnimationArray;
  std::vector<Ref<Animator>> AnimatorArray;
  std::vector<Ref<ParticleSystem>> ParticleSystemArray;
  std::vector<Ref<Trail>> TrailRendererArray;
  std::vector<Ref<SkeletonSprite>> SkeletonAnimationArray;
  std::vector<Ref<AudioInFx>> AudioInFxArray;
  std::vector<Ref<AnimationPositionLerp>> AnimationPositionLerpArray;
  std::vector<Ref<AlphaMask>> AlphaMaskArray;
  Callback<void()> OnComplete;  // set after the spawn; comes once
  bool IsManualDespawn = false;
  Ref<Transform> TransAngleFollower;
  Ref<Transform> TransPositionFollower;
  bool isWaitParticleEnd = false;
  bool isFixSkeletonMat = false;  // its skeletons read their colour as facilities do

 protected:
  void OnWake() override;
  void OnFrame() override;
  bool IsEnding() const { return _isDestroying; }

 private:
  void Restart();
  void Complete();
  bool HasRunOut() const;
  bool AreAnimatorsOver(bool isDebug) const;
  bool AreParticlesOver() const;
  void ModifySkeletonMaterial();

  int _spawnCount = 0;
  bool _isDestroying = false;
  bool _isDestroyImmediate = false;
  bool _isManualDestroyed = false;
  float _destroyDownCount = 0;  // seconds that its trails still need
  float _lifeTime = 0;
  Vector3 _followPositionOffset;
};
