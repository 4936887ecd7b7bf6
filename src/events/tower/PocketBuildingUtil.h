#pragma once

class PocketLayerInfoData;
class PocketLayerInfoSheet;

enum class ELayerState { UnBuilt, BuildingStart, BuildingHalf, BuildComplete };

class PocketBuildingUtil {
 public:
  static ELayerState GetLayerState(Shared<const PocketLayerInfoData> layerInfo, int sceneScore);
  /// Returns the lowest floor that isn't complete at this score, or -1 if all floors are.
  static int ScoreToLayer(Shared<const PocketLayerInfoSheet> layerInfoSheet, int score);
  /// Returns true if the player is pressing on a UI element other than the area that scrolls the tower.
  static bool IsPointerOverUiObject();

  static inline std::vector<std::string> PocketIgnoreSet = {"TouchBase"};
};
