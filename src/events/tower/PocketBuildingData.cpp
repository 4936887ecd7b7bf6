#include "events/tower/PocketBuildingData.h"

const Shared<PocketBuildingData>& PocketBuildingData::Empty() {
  static const Shared<PocketBuildingData> empty = std::make_shared<PocketBuildingData>();
  return empty;
}
