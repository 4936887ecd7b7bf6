#pragma once

namespace Tessel::Advertisement {

/// How often, how soon again and from which level on a kind of video is offered.
class ADConfigData {
 public:
  std::string ToString() const;

  int open = 0;
  std::string desc;
  std::string type;
  int maxTimes = 0;  // a day
  int number = 0;    // of what it gives
  int minLevel = 0;  // below 1: any
  int cdSeconds = 0;
  float probability = 0;
};

}  // namespace Tessel::Advertisement
