#pragma once
#include <string>
#include <vector>

#include "engine/core/objects/Component.h"

namespace engine {

class RichText;

/// A window of an outside service, in front of the game. It has a text and a few buttons, and each button closes it.
/// While it's open, the game is silent and receives no touches and no keys.
class ServiceDialog : public Component {
 public:
  struct Choice {
    std::string text;
    Callback<void()> chosen;
  };

  /// Returns false if the game runs without a visible window. Then no player can press a button, so the services answer
  /// by themselves.
  static bool CanOpen();
  static void SetCanOpen(bool can);
  static Ref<ServiceDialog> Open(const std::string& text, const std::vector<Choice>& choices);
  void SetText(const std::string& text);

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  void OnPause(bool isPause) override;

 private:
  void AddChoice(const Choice& choice, float x);

  Ref<RichText> _text;
};

}  // namespace engine
