#include "engine/core/Missing.h"

#include <mutex>
#include <set>

#include "engine/core/Log.h"

namespace engine {

void LogMissing(std::string_view kind, std::string_view name, bool isError) {
  static std::mutex guard;  // content is read on workers too
  static std::set<std::string> told;
  std::string what = std::string(kind) + " " + std::string(name);
  {
    std::lock_guard lock(guard);
    if (!told.insert(what).second) return;
  }
  what = "There is no " + what;  // told outside of the lock: who hears that may miss something too
  if (isError) return Log::Insist(what);
  Log::Warning(what);
}

}  // namespace engine
