#pragma once

namespace engine {

/// The cache of shaped text lines, for all fonts. Forget() frees up to 250 KB.
struct ShapedLines {
  static void Forget();
};

}  // namespace engine
