#pragma once

namespace engine {

/// What all fonts remember of the lines that were shown, up to a quarter of a megabyte.
struct ShapedLines {
  static void Forget();
};

}  // namespace engine
