#pragma once

/// What another hour, another day, his other devices and the staff have changed. Whoever comes home, or takes the game
/// out of his pocket, is brought up to date here.
class Today {
 public:
  static void Bring();
  /// The same after so many seconds elsewhere. Whoever returns again and again asks the server once in a moment. Who is
  /// at home on another day is greeted as if he came home.
  static void BringAfter(int seconds);
};
