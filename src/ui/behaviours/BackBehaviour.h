#pragma once

/// Leads back to the first scene on the back key. The first one outlives all scenes; later ones switch themselves off.
class BackBehaviour : public Component {
 public:
  static inline bool created = false;
  static inline bool response = false;  // set by a switch to another scene, for one press

 protected:
  void OnFirstFrame() override;
  void OnFrame() override;
};
