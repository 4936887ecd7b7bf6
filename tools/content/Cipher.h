#pragma once
#include <span>
#include <string>

#include "engine/core/Values.h"

namespace content {

/// The cipher of sheets and scripts. Key and start are settings of the build, 8 characters each.
Bytes Encipher(std::span<const uint8_t> plain, const std::string& key, const std::string& start);

}  // namespace content
