#include "framework/collections/TempValuePool.h"

namespace TamberUtils {

template <class T>
static std::vector<T>& ClearedList() {
  static std::vector<T> list;
  list.clear();
  return list;
}

std::vector<std::string>& TempValuePool::GetTmpStringList() { return ClearedList<std::string>(); }
std::vector<uint32_t>& TempValuePool::GetTmpUintList() { return ClearedList<uint32_t>(); }
std::vector<int>& TempValuePool::GetTmpIntList() { return ClearedList<int>(); }
std::vector<float>& TempValuePool::GetTmpFloatList() { return ClearedList<float>(); }
std::vector<Ref<Tracked>>& TempValuePool::GetTmpObjectList() { return ClearedList<Ref<Tracked>>(); }
std::vector<Vector3>& TempValuePool::GetTmpVector3List() { return ClearedList<Vector3>(); }

}  // namespace TamberUtils
