#pragma once
#include "engine/files/text/Date.h"

class GameUtility {
 public:
  static constexpr float IphoneXTopOffset = 100;
  static constexpr int ChristmasLevelOffset = 10000;

  /// Plays an effect of the puzzle's pools, or the given object, below the parent at a local scale of 1. After timer
  /// seconds of the puzzle clock it goes back to its pool and cb comes; with a timer of 0 or less, neither. When there
  /// is no such effect, cb comes at once.
  static Ref<SceneObject> PlayPooledAuto(const std::string& path, Ref<SceneObject> parent, Vector3 worldPosition,
                                         Vector3 localScale, Quaternion localRot, Callback<void()> cb, float timer,
                                         Ref<SceneObject> given = {});

  template <class T>
  static void AutoExpandList(std::vector<T>& list, int index, const T& defaultValue) {
    if (index >= std::ssize(list)) list.resize(index + 1, defaultValue);
  }
  /// From 100000 on in thousands: "123K".
  static std::string TransformToShorterForm(int number);
  /// Without the currency's letters in front.
  static std::string ShortenPriceString(const std::string& origin);
  /// 1 on the calendar day of the tick, 2 on the next.
  static int64_t CalculateTheDayAfterTick(int64_t tick, Date current);
  /// The amount that a diamond product's identifier ends with, else 0.
  static int SwitchDiamondIdToInt(const std::string& id);

  // What other editions answer otherwise.
  static bool NeedUsingDefaultFont();
  static float GetFontScaleFactor();
  static bool IsInThemeTime();
  static bool IsInEventTime();
};
