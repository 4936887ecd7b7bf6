#pragma once
#include "home/scene/facilities/FacilityTransformSaver.h"
#include "home/scene/facilities/IFacilityItem.h"

namespace engine {
class SpriteDrawing;
}
class FxObject;

/// One sprite of a facility of many, which construct effects can name by itself.
class SubAtlasFacilityItem : public Component, public IFacilityItem {
 public:
  PROPERTY std::string FacilityFullGUID() const override;
  /// Only notes the style; its facility loads the sprite.
  void SetDrawIndex(const std::string& selected) override;
  /// An item neither moves in nor fades.
  void ShowConstructFx(const std::string& fxName, float delay, Vector3 posOffset, float durationOffset, bool isShowFade,
                       Callback<void()> onComplete) override;
  /// Ends the effects that run or wait, at once and with their callbacks.
  void EndConstructFx();
  void DoFadeAlpha(float alpha, float duration);
  /// Without the number at its end, which is the order; -1 when there is none.
  std::string GetGUIDPrefix(int& order) const;
  bool checkIsOldGUIDStyle() const;

  Ref<SpriteDrawing> spRender;
  std::string fullGUID;
  int spriteIndex = 0;  // its style as a number

 private:
  struct Play {
    Callback<void()> onComplete;
    Ref<FxObject> fx;  // none while it waits
  };
  void ShowConstructFxPrivate(int play, const std::string& fxName);
  Ref<FxObject> PlayDuangEffect(const std::string& fxName);
  Ref<FxObject> PlaySpineEffect(std::string fxName);
  void OnConstructFxComplete(int play);

  FacilityTransformSaver transDataSaver;
  Table<int, Play> _plays;
  int _lastPlay = 0;
};
