#pragma once

class UIUtility {
 public:
  /// Of the first plain text on or below the node, if there is one.
  static void SetText(Ref<SceneObject> node, const std::string& text);
};
