#pragma once
#include "engine/files/network/Messages.h"
#include "engine/files/text/Base64.h"

namespace TamberUtils {

/// What the game keeps on the device: values of several kinds under a player and the name of a property. A save is
/// written through at once; what was read or saved is remembered, and so is the default that a missing entry was first
/// read with.
class TamberPlayerPref {
 public:
  static constexpr const char* KEY_FORMAT = "{0}_{1}__{2}";
  static std::string GetKeyName(const std::string& playerID, const std::string& propName, const std::string& typeName);

  static void SaveInt(const std::string& playerID, const std::string& propName, int value);
  static int GetInt(const std::string& playerID, const std::string& propName, int defaultValue);
  static void SaveString(const std::string& playerID, const std::string& propName, const std::string& value);
  static std::string GetString(const std::string& playerID, const std::string& propName,
                               const std::string& defaultValue);

  /// Messages share the entries of texts; none is kept as the empty text. False when it cannot be saved.
  template <class T>
  static bool SaveProtobufObject(const std::string& playerId, const std::string& propName, const T* value) {
    try {
      SaveString(playerId, propName, value ? Base64::Encode(MessageBytes(*value)) : "");
      return true;
    } catch (const std::exception&) {
      LogProtobufFailure("save", playerId, propName);
      return false;
    }
  }
  /// None also for an entry that holds no such message.
  template <class T>
  static std::optional<T> GetProtobufObject(const std::string& playerId, const std::string& propName) {
    try {
      std::string stored = GetString(playerId, propName, "");
      return stored.empty() ? std::nullopt : std::optional(ParseMessage<T>(Base64::Decode(stored)));
    } catch (const std::exception&) {
      LogProtobufFailure("get", playerId, propName);
      return std::nullopt;
    }
  }

 private:
  static void LogProtobufFailure(const char* verb, const std::string& playerId, const std::string& propName);
};

}  // namespace TamberUtils
