#pragma once

namespace engine {

/// The cache of shaped text lines, for all fonts. ClearCache() frees up to 250 KB.
struct ShapedLines {
  static void ClearCache();
};

}  // namespace engine
