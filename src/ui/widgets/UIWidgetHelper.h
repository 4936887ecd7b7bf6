#pragma once

namespace engine {
class Image;
class TextGraphic;
}  // namespace engine
class ItemBaseInfoData;

/// The icon and the count of an item in a list of rewards.
class UIWidgetHelper {
 public:
  static void InitItemIconShow(Ref<Image> image, Ref<TextGraphic> label, int itemId, int count,
                               bool forceCount = false);
  /// An unknown item shows nothing.
  static void LoadItemIcon(Ref<Image> image, int itemId);
  /// Empty for what one has or has not, unless the count is forced.
  static std::string GetItemShowCountTxtStr(int itemId, int count, bool forceCount = false);
  /// For how long they last, in words. As when they are granted, only of the custom pass the count matters.
  /// Some of it may be over.
  static std::string TimeOfEndlessLives(int itemId, int count, int minutesLeft = INT32_MAX);
  /// As GetItemShowCountTxtStr, but of endless lives for how long.
  static std::string CountOrTime(const ItemBaseInfoData& item, int count, bool forceCount = false);
  /// Its numbers in groups of three digits, parted as the language does it.
  static std::string Grouped(const std::string& text);
};
