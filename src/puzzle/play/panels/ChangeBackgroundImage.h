#pragma once

class GameStartEvent;
namespace engine {
class Image;
}

/// Replaces the background of the scene if the level's settings name another picture.
class ChangeBackgroundImage : public Component {
 protected:
  void OnWake() override;

 private:
  void OnGameStart(const GameStartEvent& e);

  AUTHORED Ref<Image> _image;
};
