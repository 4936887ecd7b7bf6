#pragma once
#include <string>

#include "engine/core/types/TypeInfo.h"

namespace content {

/// What the cells of such a field hold, for people: "a whole number", "one of Left, Right, Level".
std::string WordsOf(const TypeInfo& type);
/// ": write 1200" for "1,200" and "۱۲۰۰"; empty when nobody can tell which number is meant.
std::string AdviceForNumber(const std::string& cell);

}  // namespace content
