#pragma once

/// What another hour, another day, his other devices and the staff have changed while he was away. Each way back into the
/// game leads through here: the loading, a homecoming, and the return from his pocket.
class Today {
 public:
  /// Everybody asks for what is new to him, and nobody twice in a moment.
  static void Bring();
  /// The same after so many seconds elsewhere. Who is at home on another day is greeted as if he came home.
  static void BringAfter(int seconds);
};
