#pragma once

/// Helpers of the live events.
class ActivityUtil {
 public:
  /// While something is pressed: whether a canvas lies under it.
  static bool IsPointerOverGameObject();
  /// The panel before a level, or the offer of lives when there is none left.
  static void TryOpenStartLevel();
  /// Where a thing belongs among children that are ordered by a value: the first child whose value fails the test.
  /// Children without a T are asked, too.
  template <class T, class Value, class Test>
  static int GetCurrentSiblingIndex(Ref<SceneObject> rootNode, Value getValue, Test testFunc) {
    const int count = rootNode->ChildCount();
    for (int i = 0; i < count; ++i)
      if (Ref<SceneObject> child = rootNode->Child(i); child && !testFunc(getValue(child->Get<T>()))) return i;
    return count;
  }

  // By the live event that a level was started from. Endless levels count as the main line too.
  static bool IsLevelFromMainline(const std::string& id) { return id.empty() || IsLevelFromInfinite(id); }
  static bool IsLevelFromInfinite(const std::string& id) { return id == "Act_InfiniteLevel"; }
  static bool IsLevelFromHawaii(const std::string& id) { return id == "Act_HawaiiTrip"; }
  // TODO: and its theme is enabled
  static bool IsLevelFromSublineConstruct(const std::string& id) { return id.starts_with("Act_SublineConstruct_"); }
};
