#include "framework/pools/TempValuePool.h"

namespace TamberUtils {

template <class T>
static std::vector<T>& Emptied() {
  static std::vector<T> list;
  list.clear();
  return list;
}

std::vector<std::string>& TempValuePool::GetTmpStringList() { return Emptied<std::string>(); }
std::vector<uint32_t>& TempValuePool::GetTmpUintList() { return Emptied<uint32_t>(); }
std::vector<int>& TempValuePool::GetTmpIntList() { return Emptied<int>(); }
std::vector<float>& TempValuePool::GetTmpFloatList() { return Emptied<float>(); }
std::vector<Ref<Tracked>>& TempValuePool::GetTmpObjectList() { return Emptied<Ref<Tracked>>(); }
std::vector<Vector3>& TempValuePool::GetTmpVector3List() { return Emptied<Vector3>(); }

}  // namespace TamberUtils
