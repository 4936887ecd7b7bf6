#pragma once

namespace engine {
class Sprite;
}

/// Small jobs on texts and images. Each takes the first one on or below its node, and does nothing without one.
class UIUtility {
 public:
  /// Below 0 when the first comes first.
  using Comparer = Callback<int(Ref<Transform>, Ref<Transform>)>;

  /// Both ends included.
  static void QuickSort(std::vector<Ref<Transform>>& list, int left, int right, Comparer comparer);
  static void QuickSortHierarchy(Ref<SceneObject> parent, Comparer comparer);

  static void SetText(Ref<SceneObject> node, const std::string& text);
  /// Additive: its GrowingNumber counts up to it.
  static void SetText(Ref<SceneObject> node, int number, bool additive);
  static void SetTextInChild(Ref<SceneObject> node, const std::string& childName, const std::string& text);
  static void SetTextInChild(Ref<SceneObject> node, int childIndex, const std::string& text);
  /// "2/3"; the first may be red when it is the greater one, or the smaller one.
  static std::string GetFractionText(int num1, int num2, bool canFirstRed, bool isFirstGreater);
  static std::string GetPercentText(float number);  // "12.50%"
  static std::string GetTimeText(int seconds);      // "01:02:05"

  static Asset<Sprite> GetSprite(const std::string& path);
  static void SetImage(Ref<SceneObject> node, Asset<Sprite> sprite, bool fitSize);
  /// One for each child; images that are left over are hidden.
  static void SetChildrenImage(Ref<SceneObject> node, const std::vector<Asset<Sprite>>& sprites);
};
