#pragma once
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/files/text/Json.h"

namespace engine {

/// How a call to a service ends.
struct Planned {
  bool success = true;
  int code = 0;
  std::string text;
  Json data;
  int frames = 1;      // until the answer comes; never inside the call
  bool never = false;  // no answer at all, to try what waits for one
  bool twice = false;  // it comes once more, later
};

/// Behind the stand-ins of all outside services: nothing leaves the machine. Every call is written down as a line of
/// "Devices/calls.jsonl" among the player's data; its answer comes as planned.
class ServiceDesk {
 public:
  struct Entry {
    int frame = 0;
    std::string service, call;
    Json arguments;
  };

  /// From any thread.
  static void Write(std::string_view service, std::string_view call, const Json& arguments);
  /// The same for arguments that are all texts, by their names. It takes no memory for plain ones.
  static void WriteTexts(std::string_view service, std::string_view call,
                         std::span<const std::pair<std::string_view, std::string_view>> arguments);
  /// The calls of this run, read from that file; those of one service when it is named. Of a long run the last ones.
  static std::vector<Entry> Written(std::string_view service = {});

  /// How the next such call ends; several plans are used up in their order. Without one it succeeds in the next frame.
  static void Plan(std::string_view service, std::string_view call, Planned planned);
  /// Answers a call as planned: in a later frame, and once unless the plan says otherwise, also while game time stands
  /// still.
  static void Answer(std::string_view service, std::string_view call, Callback<void(const Planned&)> answer);

  /// Gives the answers that are due; the frame calls it.
  static void Step();
  /// Forgets calls, plans and answers with the application.
  static void Clear();
};

}  // namespace engine
