#pragma once

/// Loads the first scene when the back key is pressed. The first instance is kept across scenes; later instances
/// deactivate themselves.
class BackBehaviour : public Component {
 public:
  static inline bool created = false;
  /// The back key only works while this is true. SceneSwitchBehaviour sets it when it loads another scene, and the next
  /// press resets it.
  static inline bool response = false;

 protected:
  void OnFirstFrame() override;
  void OnFrame() override;
};
