#pragma once
#include <string>
#include <vector>

#include "engine/core/objects/Component.h"

namespace engine {

class RichText;

/// A window that an outside service opens over the game: a text and a few buttons, each of which closes it. As long as
/// it is there, the game is silent and hears neither presses nor keys.
class ServiceCard : public Component {
 public:
  struct Choice {
    std::string text;
    Callback<void()> chosen;
  };

  /// Where nobody looks at a window, nobody could answer: services then answer by themselves.
  static bool CanOpen();
  static void SetCanOpen(bool can);
  static Ref<ServiceCard> Open(const std::string& text, const std::vector<Choice>& choices);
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
