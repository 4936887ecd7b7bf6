#pragma once
#include <string>
#include <string_view>

#include "engine/files/text/Json.h"

namespace engine {

/// The client of any service that only listens, such as analytics. Clients of one name are the same. Free on every
/// thread.
class ReportClient {
 public:
  explicit ReportClient(std::string name) : _name(std::move(name)) {}
  /// Null unless an answer stands for this call.
  Json Call(std::string_view call, const Json& arguments) const;
  /// The same for a question that is asked too often to be written down.
  Json Ask(std::string_view call) const;
  /// What the call gives back from now on, until the application ends.
  void SetStandingAnswer(std::string_view call, Json answer) const;
  /// Forgets what stands, with the application.
  static void Clear();

 private:
  std::string _name;
};

}  // namespace engine
