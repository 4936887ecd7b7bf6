#pragma once

namespace Protocol {
class LoginResponse;
}

/// This device's save as the server was told of it. While nothing has been played on top of that, another copy takes
/// its place unasked: who goes from his phone to the tablet and back has nothing to lose on either.
class KeptSave {
 public:
  /// As it is now.
  KeptSave();
  /// The server has it, with all purchases. isLeft: in an account that this device has signed out of.
  void Note(bool isLeft = false) const;
  static void Forget();
  /// The save here would be no loss if the copy took its place.
  static bool IsSafeFrom(const Protocol::LoginResponse& copy);

 private:
  std::string _played, _held, _account;
  std::vector<std::string> _purchases;
  int _upload;
};
