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

/// The root of an effect. Starts the animations, particles and sounds below it, and detects when they have finished.
/// Effects that loop or have a trail only end after a call of Dispose().
class FxObject : public Component {
 public:
  /// Starts the end of the effect: stops new particles, and lets existing particles and trails finish.
  void Dispose();
  /// Ends the effect without waiting for its particles and trails.
  void DisposeImmediate();
  /// Keeps the effect after it has finished, until FxManager::QuickDisposeFx() is called. OnSpawned() resets this
  /// setting, so call this function after taking the effect from the pool.
  void SetAsManualDespawn();
  /// Makes the effect follow the target at the current distance.
  void SetFollowTarget(Ref<Transform> target);
  void SetAnimationPositionLerp(const std::string& objectName, int index, Vector3 worldPos);
  /// Puts the effect into the object's place in the tree: same parent, index, scale and rotation.
  void InsertAtPlaceOf(Ref<SceneObject> object);
  /// Makes the object a child of the holder, with an identity transform.
  static void AttachAtOrigin(Ref<SceneObject> object, Ref<SceneObject> holder);
  void ResetAlphaMasks();
  /// Counts how often the pool has handed out this object. Store the count together with a reference to the effect: if
  /// it has changed, the pool has reused the object for another effect.
  int ReuseCount() const { return _reuseCount; }

  // The pool calls OnSpawned() and OnDespawned() by name.
  void OnSpawned();
  void OnDespawned();
  /// Calls OnComplete, but doesn't return the effect to its pool.
  void CallManualDespawn();
  /// Starts the end of the effect: stops its particles and lets its trails run out.
  void SetDestroyReady();
  /// Returns true if the effect has finished.
  virtual bool CheckDestroy(bool isDebug);
  /// Only logs the state of the animators.
  void CheckDestroyMenu();
  /// Returns true if the effect never finishes by itself.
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
  Callback<void()> OnComplete;  // called once at the end; set it after taking the effect from the pool
  bool IsManualDespawn = false;
  Ref<Transform> TransAngleFollower;
  Ref<Transform> TransPositionFollower;
  bool isWaitParticleEnd = false;
  /// True if the materials of the skeletons use their colour as brightness and alpha, not as a tint (colour mode MAOA,
  /// see FacilityBase::EColorMode).
  bool isFixSkeletonMat = false;

 protected:
  void OnWake() override;
  void OnFrame() override;
  bool IsEnding() const { return _isDestroying; }

 private:
  void Restart();
  void CallOnComplete();
  bool HasRunOut() const;
  bool AreAnimatorsOver(bool isDebug) const;
  bool AreParticlesOver() const;
  void ModifySkeletonMaterial();

  int _reuseCount = 0;
  bool _isDestroying = false;
  bool _isDestroyImmediate = false;
  bool _isManualDestroyed = false;
  float _destroyDownCount = 0;  // seconds until the trails have faded
  float _lifeTime = 0;
  Vector3 _followPositionOffset;
};
