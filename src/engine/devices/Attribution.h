#pragma once
#include "engine/core/Callback.h"

namespace engine {

/// What a phone tells about where its player came from.
class Attribution {
 public:
  /// Answered later, as planned for "RequestAdvertisingId": the text is the identifier, or else the error.
  static void RequestAdvertisingId(
      Callback<void(const std::string& id, bool tracking, const std::string& error)> answer);
  /// Plays out a result of the attribution service: in a later frame the operation of that name is called with the
  /// text, on the components of the named object. Without such an object nothing happens.
  static void PlanResult(const std::string& object, const std::string& operation, const std::string& text);
};

}  // namespace engine
