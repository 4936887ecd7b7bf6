#pragma once

namespace MarlowFramework {

class ABHelper {
 public:
  /// Whether an update's path is a test variant of the resource: "…abtest…=name".
  static bool IsAbTestData(const std::string& patchDataPath, const std::string& resourceName);
};

}  // namespace MarlowFramework
