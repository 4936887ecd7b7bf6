#pragma once

/// An account with an outside service, to which the save can be bound. Each callback hears whether it worked.
class ISocialAccount {
 public:
  virtual ~ISocialAccount() = default;
  virtual void Login(Callback<void(bool)> onFinish) = 0;
  virtual void Logout(Callback<void(bool)> onFinish) = 0;
  /// The id of the text that tells why the last of these has not worked. Empty when the player has wanted it so.
  PROPERTY virtual std::string WhyNot() const = 0;
  /// Without asking the server: he plays on as a guest, under that name. why: such a text, which he hears at home
  /// unless he waits for the end of a sign-in.
  virtual void Leave(const std::string& udid, const std::string& why) = 0;
};
