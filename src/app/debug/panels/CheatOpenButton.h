#pragma once

/// Makes the button on its object open the main debug window.
class CheatOpenButton : public Component {
 protected:
  void OnFirstFrame() override;
};
