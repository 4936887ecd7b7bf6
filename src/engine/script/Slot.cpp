#include "engine/script/Slot.h"

#include "engine/core/Application.h"
#include "engine/core/Log.h"

namespace engine {

bool MayRunOverride() {
  if (Application::OnMainThread()) [[likely]]
    return true;
  static std::atomic_flag told;
  if (!told.test_and_set()) Log::Warning("Replaced operations run their own bodies on other threads than the main one");
  return false;
}
bool MayRunOverride(const void* slot) { return !SkipOverrideOnce::Consume(slot) && MayRunOverride(); }

}  // namespace engine
