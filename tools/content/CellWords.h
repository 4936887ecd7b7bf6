#pragma once
#include <functional>
#include <string>

#include "engine/core/types/TypeInfo.h"

namespace content {

/// What the cells of such a field hold, for people: "a whole number", "one of Left, Right, Level".
std::string WordsOf(const TypeInfo& type);
/// ": write 1200" for "1,200" and "۱۲۰۰", "1,2" for "1،2"; empty when no other signs make it fit.
std::string AdviceFor(const std::string& cell, const std::function<bool(const std::string&)>& fits);

}  // namespace content
