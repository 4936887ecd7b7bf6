#pragma once
#include "framework/SimpleSingleton.h"

namespace Protocol {
class ABTestInfo;
}

namespace MarlowFramework {

class ABTestManager : public SimpleSingleton<ABTestManager> {
 public:
  // TODO: chooses the variants of resources.
  void SetABTestGroup(const std::vector<Protocol::ABTestInfo>&) {}
};

}  // namespace MarlowFramework
