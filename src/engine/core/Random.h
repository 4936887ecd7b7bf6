#pragma once
#include <cstdint>
#include <string>

namespace engine {

/// A random number generator. Don't use it for the rules of a level: levels have their own generators, so that a replay
/// gets the same numbers. Only for the main thread.
class Random {
 public:
  explicit Random(uint64_t seed);
  int NextInt(int from, int below);
  float NextFloat(float from, float to);

  /// The static functions share one generator, which is seeded with the time. Int() never returns `below` itself.
  static int Int(int below);
  static int Int(int from, int below);
  static float Float(float from, float to);  // includes both ends
  static float Value();                      // 0 to 1, includes both ends
  static void Seed(uint64_t seed);

 private:
  uint64_t Next();
  uint64_t _state;
};

/// Returns a random UUID: 8-4-4-4-12 hexadecimal digits. Can be called on any thread.
std::string NewGuid();

}  // namespace engine
