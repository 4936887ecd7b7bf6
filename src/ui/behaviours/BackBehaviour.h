#pragma once

// TODO: leads back to the first scene on the back key, while response is set.
class BackBehaviour : public Component {
 public:
  static inline bool response = false;
};
