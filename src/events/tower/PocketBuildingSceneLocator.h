#pragma once
#include "events/tower/IPocketBuildingScene.h"

/// Global access to the tower's scene. While that scene isn't loaded, GetService() returns an object that does nothing.
class PocketBuildingSceneLocator {
 public:
  static IPocketBuildingScene& GetService();
  /// Pass null when the scene is destroyed.
  static void RegisterPocketBuildingSceneService(Ref<IPocketBuildingScene> scene);

 private:
  static inline Ref<IPocketBuildingScene> _pocketBuildingScene;
};
