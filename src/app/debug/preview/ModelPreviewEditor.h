#pragma once
#include "config/BaseCSVSheet.h"
#include "engine/ui/Gui.h"
#include "framework/Singleton.h"
#include "home/story/persons/Person.h"

class OverrideAnimatorForPerson;
class PersonLinkObjectInfoData;

/// Shows one person of the home scene for a check: the props, the animations frame by frame, and how the person turns
/// to the pointer. Must be in a scene that has the camera of the home scene.
class ModelPreviewEditor : public MarlowFramework::Singleton<ModelPreviewEditor> {
 public:
  static constexpr float AnimationSamplingFrequency = 30;  // frames per second
  static inline Asset<engine::GuiSkin> GuiSkin;
  static inline const Plane sHitPlane{{0, 0, -1}, 0};

 protected:
  void OnWake() override;
  void OnFrame() override;
  void DrawGui() override;

 private:
  void ReloadCurrentPerson();
  /// Lists the animations of the current person. Ignores `personId`.
  void ReloadPersonAnimation(const std::string& personId);
  void RefreshAnimator();
  void JumpToFrame(int frame);
  bool Raycast(Vector2 screen, Vector3& point) const;
  void ChoosePerson(Shared<const PersonBaseInfoData> row);
  void ChooseAnimation(const std::string& name);
  void SetPlaying(bool playing);

  void ShowPersonList();
  /// Draws the button that loads the config sheets again.
  void ShowConfigReload();
  void ShowLinkObjectList();
  void ShowAnimationSearcher();
  void ShowAnimationList();
  void ShowAnimationProgress();

  Shared<const PersonBaseInfoData> _currentPersonData;
  Ref<Person> _currentPerson;
  TamberUtils::Rows<PersonBaseInfoData> _personDatas;
  TamberUtils::Rows<PersonLinkObjectInfoData> _linkDatas;
  std::string _currentAnimationName = "zhanli";
  std::vector<std::string> _personAnimationArray;
  std::vector<std::string> _animationList;  // animations that match the search text
  std::string _animationSearchKey;
  bool _isAnimatorPlaying = true;
  Ref<OverrideAnimatorForPerson> _animator;
  Vector2 _personScrollPos, _linkSrollPos, _animationScrollPos;
};
