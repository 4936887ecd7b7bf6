#pragma once
#include <cstdint>
#include <string>

namespace engine {

/// Numbers for what need not replay: the game's own seeded generators are others. Belongs to the main thread.
class Random {
 public:
  explicit Random(uint64_t seed);
  int NextInt(int from, int below);
  float NextFloat(float from, float to);

  /// The shared one is seeded by the clock; the upper end is left out.
  static int Int(int below);
  static int Int(int from, int below);
  static float Float(float from, float to);  // both ends included
  static float Value();                      // 0 to 1
  static void Seed(uint64_t seed);

 private:
  uint64_t Next();
  uint64_t _state;
};

/// A random identifier as text: 8-4-4-4-12 hexadecimal digits. Free on every thread.
std::string NewGuid();

}  // namespace engine
