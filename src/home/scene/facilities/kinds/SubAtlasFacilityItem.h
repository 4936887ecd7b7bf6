#pragma once
#include "home/scene/facilities/FacilityTransformSaver.h"
#include "home/scene/facilities/IFacilityItem.h"

namespace engine {
class SpriteDrawing;
}
class FxObject;

/// One sprite of a FacilitySprites. A construct effect (repair animation) can be played on a single sprite.
class SubAtlasFacilityItem : public Component, public IFacilityItem {
 public:
  PROPERTY std::string FacilityFullGUID() const override;
  /// Only stores the style. The facility loads the sprite.
  void SetDrawIndex(const std::string& selected) override;
  /// `slideStart`, `slideSeconds` and `isShowFade` are ignored: single sprites don't slide or fade.
  void ShowConstructFx(const std::string& fxName, float delay, Vector3 slideStart, float slideSeconds, bool isShowFade,
                       Callback<void()> onComplete) override;
  /// Ends all current and delayed effects immediately, and calls their callbacks.
  void EndConstructFx();
  void DoFadeAlpha(float alpha, float duration);
  /// Returns the id without the number at its end. `order` gets that number, or -1 if there is none.
  std::string GetGUIDPrefix(int& order) const;
  bool checkIsOldGUIDStyle() const;

  Ref<SpriteDrawing> spRender;
  std::string fullGUID;
  int spriteIndex = 0;  // the style as a number

 private:
  struct Play {
    Callback<void()> onComplete;
    Ref<FxObject> fx;  // null while the effect is delayed
  };
  void ShowConstructFxPrivate(int effectNumber, const std::string& fxName);
  Ref<FxObject> PlayDuangEffect(const std::string& fxName);
  Ref<FxObject> PlaySpineEffect(std::string fxName);
  void OnConstructFxComplete(int effectNumber);

  FacilityTransformSaver transDataSaver;
  Table<int, Play> _runningEffects;
  int _lastEffectNumber = 0;
};
