#pragma once

namespace engine {
class TextGraphic;
}

/// Names the style that is selected.
class DecNameBubble : public Component {
 public:
  void ShowBubble(const std::string& nameTextId, const std::string& sourceTextId);

  Ref<TextGraphic> bubbleText;
  Ref<TextGraphic> decSourceDesc;

 protected:
  void OnWake() override;
};
