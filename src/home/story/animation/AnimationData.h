#pragma once

namespace Tessel::Construct {

struct AnimationData {
  std::string AnimationName;
  float Duration = 0;  // seconds at normal speed
  bool IsLoop = false;
};

}  // namespace Tessel::Construct
