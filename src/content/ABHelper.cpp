#include "content/ABHelper.h"

namespace MarlowFramework {

bool ABHelper::IsAbTestData(const std::string& patchDataPath, const std::string& resourceName) {
  std::string_view path = patchDataPath;
  return path.substr(path.rfind('=') + 1) == resourceName && path.find("abtest") != std::string_view::npos;
}

}  // namespace MarlowFramework
