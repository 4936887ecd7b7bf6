#pragma once

/// Opens the testers' main window with the button on its object.
class CheatOpenButton : public Component {
 protected:
  void OnFirstFrame() override;
};
