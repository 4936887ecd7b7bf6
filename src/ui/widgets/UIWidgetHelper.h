#pragma once

namespace engine {
class Image;
class TextGraphic;
}  // namespace engine
class ItemBaseInfoData;

/// Shows the icon and the count of an item in a list of rewards.
class UIWidgetHelper {
 public:
  /// Shows the icon, and the text that GetItemShowCountTxtStr() returns.
  static void InitItemIconShow(Ref<Image> image, Ref<TextGraphic> label, int itemId, int count,
                               bool forceCount = false);
  /// Hides the image if the item is unknown.
  static void LoadItemIcon(Ref<Image> image, int itemId);
  /// Returns text like "x3". For items that a player can only have once, returns an empty text, or "x1" if `forceCount`
  /// is set. For ItemInfinite_Custom, returns a duration.
  static std::string GetItemShowCountTxtStr(int itemId, int count, bool forceCount = false);
  /// Returns how long infinite lives last, such as "2 hours", but not more than `minutesLeft`. `count` only matters for
  /// ItemInfinite_Custom.
  static std::string InfiniteLifeTimeText(int itemId, int count, int minutesLeft = INT32_MAX);
  /// Returns the duration of infinite lives. For all other items, returns the same as GetItemShowCountTxtStr().
  static std::string CountOrTimeText(const ItemBaseInfoData& item, int count, bool forceCount = false);
  /// Adds the thousands separators of the current language to all numbers in the text.
  static std::string GroupDigits(const std::string& text);
};
