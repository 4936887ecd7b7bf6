#pragma once
#include "net/NetworkManager.h"
#include "player/cloud/GameDataManager.h"
#include "social/SocialAccountManager.h"

/// Binds the save to an account with an outside service, so that it follows the player to every phone, and undoes that.
/// Whoever asks always hears the end: when somebody else asks meanwhile, he hears false, and only the newest press
/// counts.
class BoundAccount : public ISocialAccount, public Tracked {
 public:
  explicit BoundAccount(SocialAccountType type) : _type(type) {}
  void Login(Callback<void(bool)> onFinish) override;
  void Logout(Callback<void(bool)> onFinish) override;
  PROPERTY std::string WhyNot() const override;
  void Leave(const std::string& udid, const std::string& why) override;

 protected:
  /// Ends in Bind, if AcceptSignIn allows that, or in Fail. Both hear the same number.
  virtual void SignIn(int asked) = 0;
  virtual void SignOut() = 0;
  virtual void OnBound(const Protocol::LoginResponse& answer) = 0;
  /// left: the login id of the account.
  virtual void OnUnbound(const Protocol::LoginResponse& answer, const std::string& left) = 0;
  virtual void ReportFailure(bool, const std::string&) {}
  virtual void ReportLogout() {}

  /// False when he has pressed again since, or his game is in another account. Who is in none by now is signed out at
  /// the service, too.
  bool AcceptSignIn(int asked, const std::string& userId);
  void Bind(const std::string& userId, const std::string& token);
  void Fail(int asked, bool isCancel, const std::string& errorInfo);

 private:
  using Answer = GameDataManager::Answer;
  int Begin(Callback<void(bool)> onFinish, bool signsOut);
  void Finish(int asked, bool success);
  bool IsBound() const;
  void SetIdentity(const std::string& loginId, const std::string& udid);
  void OnceSettled(int asked, Callback<void(bool)> next);
  void Post(const Protocol::DataRequest& request, const char* operation, bool isBind, int asked);
  void OnAnswer(PostResponseType responseType, const Bytes& data, bool isBind, int asked);
  /// False while the player chooses between two saves.
  bool ApplyAnswer(const Answer& answer, bool isBind, int asked);

  SocialAccountType _type;
  Callback<void(bool)> _onFinishSocialData;
  int _asked = 0;
  bool _signsOut = false;
  std::optional<std::string> _whyNot;  // unless it is the usual failure
};
