#pragma once

namespace engine {
class TextGraphic;
}

/// The bubble that shows the name of the selected style.
class DecNameBubble : public Component {
 public:
  void ShowBubble(const std::string& nameTextId, const std::string& sourceTextId);

  Ref<TextGraphic> bubbleText;
  Ref<TextGraphic> decSourceDesc;

 protected:
  void OnWake() override;
};
