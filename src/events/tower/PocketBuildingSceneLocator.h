#pragma once
#include "events/tower/IPocketBuildingScene.h"

/// Leads to the tower's scene, or to one that does nothing while there is none.
class PocketBuildingSceneLocator {
 public:
  static IPocketBuildingScene& GetService();
  /// None: the scene has gone.
  static void RegisterPocketBuildingSceneService(Ref<IPocketBuildingScene> scene);

 private:
  static inline Ref<IPocketBuildingScene> _pocketBuildingScene;
};
