#pragma once

namespace engine {
class Sprite;
}

/// Helpers for texts and images. They change the first text or image on the given node or below it, and do nothing if
/// there is none.
class UIUtility {
 public:
  /// Returns a number below 0 if the first object comes before the second one.
  using Comparer = Callback<int(Ref<Transform>, Ref<Transform>)>;

  /// Sorts the part of the list from `left` to `right`, including both.
  static void QuickSort(std::vector<Ref<Transform>>& list, int left, int right, Comparer comparer);
  static void QuickSortHierarchy(Ref<SceneObject> parent, Comparer comparer);

  static void SetText(Ref<SceneObject> node, const std::string& text);
  /// Shows the number: at once, or, if `additive` is set, by letting the node's GrowingNumber count up to it.
  static void SetText(Ref<SceneObject> node, int number, bool additive);
  static void SetTextInChild(Ref<SceneObject> node, const std::string& childName, const std::string& text);
  static void SetTextInChild(Ref<SceneObject> node, int childIndex, const std::string& text);
  /// Returns text like "2/3". If `canFirstRed` is set, the first number is red if it is greater than the second one
  /// (`isFirstGreater` is true) or smaller (`isFirstGreater` is false).
  static std::string GetFractionText(int num1, int num2, bool canFirstRed, bool isFirstGreater);
  static std::string GetPercentText(float percent);  // "12.50%"
  static std::string GetTimeText(int seconds);       // "01:02:05"

  static Asset<Sprite> GetSprite(const std::string& path);
  static void SetImage(Ref<SceneObject> node, Asset<Sprite> sprite, bool fitSize);
  /// Gives each child's image one of the sprites, in order. Hides the images that are left over.
  static void SetChildrenImage(Ref<SceneObject> node, const std::vector<Asset<Sprite>>& sprites);
};
