#pragma once

class GameStartEvent;
namespace engine {
class Image;
}

/// Shows the picture that a level names in place of the scene's own.
class ChangeBackgroundImage : public Component {
 protected:
  void OnWake() override;

 private:
  void OnGameStart(const GameStartEvent& e);

  AUTHORED Ref<Image> _image;
};
