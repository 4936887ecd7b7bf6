#pragma once
#include "engine/files/text/Date.h"

class GameUtility {
 public:
  static constexpr float IphoneXTopOffset = 100;
  static constexpr int ChristmasLevelOffset = 10000;

  /// Plays an effect from the puzzle's object pools, or the object `given`, as a child of `parent`. Its local scale is
  /// always 1; `localScale` is ignored. After `timer` seconds of puzzle time the effect returns to its pool and `cb` is
  /// called. If `timer` is 0 or less, the effect stays and `cb` is not called. If the effect doesn't exist, `cb` is
  /// called immediately.
  static Ref<SceneObject> PlayPooledAuto(const std::string& path, Ref<SceneObject> parent, Vector3 worldPosition,
                                         Vector3 localScale, Quaternion localRot, Callback<void()> cb, float timer,
                                         Ref<SceneObject> given = {});

  template <class T>
  static void AutoExpandList(std::vector<T>& list, int index, const T& defaultValue) {
    if (index >= std::ssize(list)) list.resize(index + 1, defaultValue);
  }
  /// Returns the number as a text. Numbers from 100000 on are shortened to thousands, such as "123K".
  static std::string TransformToShorterForm(int number);
  /// Removes letters at the start of a price, such as the currency code in "USD 4.99".
  static std::string ShortenPriceString(const std::string& origin);
  /// Counts calendar days from the day of `tick`. Returns 1 if `current` is on the same day, 2 on the next day, and so
  /// on.
  static int64_t CalculateTheDayAfterTick(int64_t tick, Date current);
  /// Returns the number of diamonds at the end of a product id, or 0 if the product is something else.
  static int SwitchDiamondIdToInt(const std::string& id);

  // The functions below return constants in this edition of the game. Other editions return other values.
  static bool NeedUsingDefaultFont();
  /// Always returns 1.
  static float GetFontScaleFactor();
  /// Always returns false.
  static bool IsInThemeTime();
  /// Always returns false.
  static bool IsInEventTime();
};
