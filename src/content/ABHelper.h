#pragma once

namespace MarlowFramework {

class ABHelper {
 public:
  /// Returns true if a path in a patch is an A/B test variant of this resource. Such a path contains "abtest" and ends
  /// with "=" and the resource's name.
  static bool IsAbTestData(const std::string& patchDataPath, const std::string& resourceName);
};

}  // namespace MarlowFramework
