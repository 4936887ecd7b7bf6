#pragma once
#include "events/courtyard/ConstructPreSuccData.h"
#include "events/widgets/LastingSound.h"
#include "puzzle/play/panels/LevelPanelBases.h"

namespace engine {
class Animator;
class RichText;
}  // namespace engine

/// After a won level its tokens fly one by one from a pile into the counter.
class PPCAConstructPreSuccess : public PopPanelPreSuccessBase<ConstructPreSuccData> {
 public:
  void UiStart() override;
  void UiOnEnterComplete() override;

  Ref<RichText> AddValueText;
  Ref<RichText> TargetValueText;
  Ref<Transform> FlyStartTransform;  // its scale and that of the end are the tokens', too
  Ref<Transform> FlyControlTransform;
  Ref<Transform> FlyEndTransform;
  Ref<SceneObject> FlyGameObjectPrefab;
  Ref<Transform> FlyAnimNode;
  Ref<Animator> FlyObjectAnimator;
  std::string AnimInState = "in";
  std::string AnimInState2 = "in2";  // on a double day
  std::string AnimOutState = "over";
  float FlyDuration = 0.66f;
  float DelayDeltaTime = 0.1f;
  float FlyCountFactor = 1;
  float SizeDeltaFromStartToEnd = 1.8f;

 private:
  void DoPreSuccAnim();
  void FlyToken(int at, int last, const std::vector<Vector3>& path);
  void OnTokenArrived(int at, int last);

  LastingSound _flight;
  std::string _animInState;
};
