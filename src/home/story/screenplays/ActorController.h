#pragma once

// TODO: plays one screenplay.
class ActorController : public Component {
 public:
  void EndFsm(bool) {}
};
