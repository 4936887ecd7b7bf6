#pragma once

namespace TamberUtils {

/// Temporary lists. Each call empties and returns the same list, so the caller must have finished with it before the
/// next call.
class TempValuePool {
 public:
  static std::vector<std::string>& GetTmpStringList();
  static std::vector<uint32_t>& GetTmpUintList();
  static std::vector<int>& GetTmpIntList();
  static std::vector<float>& GetTmpFloatList();
  static std::vector<Ref<Tracked>>& GetTmpObjectList();
  static std::vector<Vector3>& GetTmpVector3List();
};

}  // namespace TamberUtils
