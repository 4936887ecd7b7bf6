#pragma once

class PocketLayerInfoData;
class PocketLayerInfoSheet;

/// How far a floor has been built.
enum class ELayerState { UnBuilt, BuildingStart, BuildingHalf, BuildComplete };

class PocketBuildingUtil {
 public:
  static ELayerState GetLayerState(Shared<const PocketLayerInfoData> layerInfo, int sceneScore);
  /// The lowest floor that is not complete at that score, or -1.
  static int ScoreToLayer(Shared<const PocketLayerInfoSheet> layerInfoSheet, int score);
  /// While something is pressed: whether a canvas lies under it, other than the area that scrolls the tower.
  static bool IsPointerOverUiObject();

  static inline std::vector<std::string> PocketIgnoreSet = {"TouchBase"};
};
