#include "services/ads/ADConfigData.h"

#include "engine/files/text/Text.h"

std::string Tessel::Advertisement::ADConfigData::ToString() const {
  return Format("open:{0},desc:{1},type:{2},maxTimes:{3},minLevel:{4},cdSeconds:{5},number:{6}", open, desc, type,
                maxTimes, minLevel, cdSeconds, number);
}
