#pragma once

namespace TamberUtils {

/// Lists for passing use, emptied by each call. Whoever takes one is done with it before it is asked for again.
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
