#pragma once

/// An account with an outside service, to which the save can be bound. The callbacks get true on success.
class ISocialAccount {
 public:
  virtual ~ISocialAccount() = default;
  virtual void Login(Callback<void(bool)> onFinish) = 0;
  virtual void Logout(Callback<void(bool)> onFinish) = 0;
  /// Returns the id of the text that explains why the last Login() or Logout() has failed. Empty if the player has
  /// cancelled it.
  PROPERTY virtual std::string FailureTextId() const = 0;
  /// Signs out without asking the server. The player continues as a guest with this UDID. `reasonTextId`: id of a text
  /// that explains the reason, shown in the home scene. Exception: if a Login() or Logout() is in progress, the text
  /// isn't shown there, and FailureTextId() returns its id.
  virtual void SignOutLocally(const std::string& guestUdid, const std::string& reasonTextId) = 0;
};
