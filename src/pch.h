// Precompiled header: every source can use this without including it.
#pragma once
#include <algorithm>
#include <array>
#include <atomic>
#include <cmath>
#include <coroutine>
#include <cstdint>
#include <cstring>
#include <exception>
#include <functional>
#include <limits>
#include <memory>
#include <mutex>
#include <optional>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <tuple>
#include <type_traits>
#include <typeinfo>
#include <unordered_map>
#include <utility>
#include <vector>

#ifdef TESTS  // precompiled, because every test includes it
#include <gtest/gtest.h>
#endif

#include "engine/core/Core.h"
#ifdef DESCRIPTIONS  // precompiled, because all type descriptions include it
#include "engine/core/types/Members.h"
#endif
using namespace engine;
