#pragma once

/// What others may ask of the tower's scene. This one is the stand-in while there is none.
class IPocketBuildingScene {
 public:
  virtual ~IPocketBuildingScene() = default;
  virtual int GetTotalFloorNum() { return 0; }
  virtual void JumpToFloor(int) {}
};

class PocketBuildingSceneLocator {
 public:
  // TODO: the scene that is open.
  static IPocketBuildingScene& GetService() {
    static IPocketBuildingScene none;
    return none;
  }
};
