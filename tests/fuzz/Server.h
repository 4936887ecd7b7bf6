#pragma once
#include <google/protobuf/util/json_util.h>

#include "engine/script/Slot.h"
#include "framework/platform/GameSetting.h"
#include "fuzz/Running.h"
#include "net/NetworkManager.h"
#include "net/TesselHttpManager.h"

namespace {  // or the program of the tests would describe it for scripts

/// Stands for the game's servers, which answer each operation with what an input says. Nothing else can be reached.
class ToldServer {
 public:
  using Message = google::protobuf::Message;
  using Forms = std::vector<std::pair<std::string_view, const Message*>>;  // of the answers, by operation

  ToldServer(Forms forms, Json answers) : _forms(std::move(forms)), _answers(std::move(answers)) {
    setenv("all_proxy", "http://127.0.0.1:9", 1);  // where nobody listens
    SetReachability(Reach::Local);
    GameSetting::Instance()->IsNetworkAvailable = true;
    Slot<&NetworkManager::PostData>::to = reinterpret_cast<AnyFunction>(
        +[](NetworkManager*, Bytes, const std::string& operation, NetworkManager::OnReceiveData onAnswer, bool, float) {
          Asked().emplace_back(operation, std::move(onAnswer));
        });
  }
  ToldServer(const ToldServer&) = delete;
  ~ToldServer() { Asked().clear(); }

  static bool Fill(const Json& json, Message& message) {
    return google::protobuf::util::JsonStringToMessage(json.Write(), &message).ok();
  }

  /// In frames of their own, as answers come, with those that other services owe.
  void AnswerAll() {
    constexpr int Frames = 6;  // who asks again and again has to wait
    for (int frame = 0; frame < Frames || !TesselHttpManager::Instance()->IsIdle(); ++frame) {
      Application::Frame(0.1);
      for (const auto& [operation, onAnswer] : std::exchange(Asked(), {}))
        onAnswer(PostResponseType::Success, AnswerTo(operation));
    }
  }

 private:
  using Question = std::pair<std::string, NetworkManager::OnReceiveData>;
  static std::vector<Question>& Asked() {
    static std::vector<Question> asked;
    return asked;
  }

  /// Without a form, what a broken line or another's page gives.
  Bytes AnswerTo(const std::string& operation) const {
    const auto form = std::ranges::find(_forms, operation, &Forms::value_type::first);
    if (form == _forms.end()) return {'?'};
    const std::unique_ptr<Message> answer(form->second->New());
    return Fill(_answers[operation], *answer) ? MessageBytes(*answer) : Bytes{'?'};
  }

  Forms _forms;
  Json _answers;
};

}  // namespace
