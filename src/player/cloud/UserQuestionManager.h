#pragma once
#include "framework/SimpleSingleton.h"

enum class PostResponseType;
namespace Protocol {
class UserQuestionData;
}

/// Sends what the player wrote to the support, with the facts that it takes to answer.
class UserQuestionManager : public SimpleSingleton<UserQuestionManager> {
 public:
  /// The callback hears once whether it arrived. A blank question is not sent, and counts as arrived.
  void SendUserQuestion(const std::string& title, const std::string& content, Callback<void(bool)> onFinish = {});
  Protocol::UserQuestionData GenerateUserQuestion(const std::string& title, const std::string& content) const;
  std::string GetUserQuestDataAndRepairData() const;

 private:
  static void OnResponseSendQuestion(PostResponseType responseType, const Bytes& data, Callback<void(bool)> onFinish);
};
