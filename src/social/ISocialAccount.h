#pragma once

/// An account with an outside service, to which the save can be bound. Each callback hears whether it worked.
class ISocialAccount {
 public:
  virtual ~ISocialAccount() = default;
  virtual void Login(Callback<void(bool)> onFinish) = 0;
  virtual void Logout(Callback<void(bool)> onFinish) = 0;
  /// Without asking the server: he plays on as a guest, under that name.
  virtual void Leave(const std::string& udid) = 0;
};
