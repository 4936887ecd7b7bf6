#include "engine/core/Border.h"

#include <cxxabi.h>

#include "engine/core/Callback.h"

namespace engine {

void ReportError(std::string_view) {}

std::string CallbackText(const std::type_info& type, const Tracked*) { return type.name(); }

}  // namespace engine
