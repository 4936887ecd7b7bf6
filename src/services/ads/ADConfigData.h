#pragma once

namespace Tessel::Advertisement {

/// Settings of a kind of rewarded video: how often it is offered, the pause between two videos, and the minimum level.
class ADConfigData {
 public:
  std::string ToString() const;

  int open = 0;
  std::string desc;
  std::string type;
  int maxTimes = 0;  // maximum number of videos per day
  int number = 0;    // amount of the reward
  int minLevel = 0;  // the level that the player must have reached; below 1: none
  int cdSeconds = 0;
  float probability = 0;
};

}  // namespace Tessel::Advertisement
