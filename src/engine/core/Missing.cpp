#include "engine/core/Missing.h"

#include <mutex>
#include <set>

#include "engine/core/Log.h"

namespace engine {

void LogMissing(std::string_view kind, std::string_view name, bool isError) {
  static std::mutex guard;  // worker threads may call this function at the same time
  static std::set<std::string> told;
  std::string what = std::string(kind) + " " + std::string(name);
  {
    std::lock_guard lock(guard);
    if (!told.insert(what).second) return;
  }
  // Log after the lock is released: a listener of the log may call this function again.
  what = "There is no " + what;
  if (isError) return Log::ErrorAlways(what);
  Log::Warning(what);
}

}  // namespace engine
