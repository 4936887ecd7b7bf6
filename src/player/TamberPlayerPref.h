#pragma once
#include "engine/files/network/Messages.h"
#include "engine/files/text/Base64.h"
#include "player/JsonCodec.h"

namespace TamberUtils {

/// What the game keeps on the device: values of several kinds under a player and the name of a property. A save is
/// written through at once and reaches the disk with the next Flush. An entry that is missing gives the default, and
/// so, with a log line, does a damaged one.
class TamberPlayerPref {
 public:
  using Id = std::string_view;
  static constexpr const char* KEY_FILE_FORMAT = "{0}/{1}_{2}.gd";
  /// "{playerID}_{typeName}__{propName}".
  static std::string GetKeyName(Id playerID, Id propName, Id typeName);
  static std::string GetFilePath(Id playerID, Id propName);
  static void Flush();  // at the end of the frame, with all that belongs together

  // ---- Single values. What was read or saved is remembered, and so is the default that a missing entry was first read
  // with.
  static void SaveBool(Id playerID, Id propName, bool value);
  static bool GetBool(Id playerID, Id propName, bool defaultValue);
  static void DeleteBool(Id playerID, Id propName);
  static void SaveInt(Id playerID, Id propName, int value);
  static int GetInt(Id playerID, Id propName, int defaultValue);
  static void DeleteInt(Id playerID, Id propName);
  static void SaveLong(Id playerID, Id propName, int64_t value);
  static int64_t GetLong(Id playerID, Id propName, int64_t defaultValue);
  static void DeleteLong(Id playerID, Id propName);
  static void SaveFloat(Id playerID, Id propName, float value);
  static float GetFloat(Id playerID, Id propName, float defaultValue);
  static void DeleteFloat(Id playerID, Id propName);
  static void SaveString(Id playerID, Id propName, const std::string& value);
  static std::string GetString(Id playerID, Id propName, const std::string& defaultValue);
  static void DeleteString(Id playerID, Id propName);

  // ---- Records, tables and lists, as JSON under the name of their type. Each read parses anew. Lists of flags are
  // lists of uint8_t.
  template <class T>
  static void SaveObject(Id playerID, Id propName, const T& value) {
    SaveJson(playerID, propName, TypeOf<T>().name, value);
  }
  template <class T>
  static T GetObject(Id playerID, Id propName, const T& defaultValue = {}) {
    return GetJson(playerID, propName, TypeOf<T>().name, defaultValue);
  }
  template <class T>
  static void DeleteObject(Id playerID, Id propName) {
    DeleteJson(playerID, propName, TypeOf<T>().name);
  }
  template <class T>
  static void SaveObjectList(Id playerID, Id propName, const std::vector<T>& list) {
    SaveJson(playerID, propName, "List" + TypeOf<T>().name, list);
  }
  template <class T>
  static std::vector<T> GetObjectList(Id playerID, Id propName, const std::vector<T>& defaultValue = {}) {
    return GetJson(playerID, propName, "List" + TypeOf<T>().name, defaultValue);
  }
  template <class T>
  static void DeleteObjectList(Id playerID, Id propName) {
    DeleteJson(playerID, propName, "List" + TypeOf<T>().name);
  }
  /// The same under a name of the caller's choice.
  template <class T>
  static void SaveJson(Id playerID, Id propName, Id typeName, const T& value) {
    WriteJson(GetKeyName(playerID, propName, typeName), JsonCodec::Serialize(value));
  }
  template <class T>
  static T GetJson(Id playerID, Id propName, Id typeName, const T& defaultValue) {
    T value{};
    return ReadJson(GetKeyName(playerID, propName, typeName), TypeOf<T>(), &value) ? value : defaultValue;
  }
  static void DeleteJson(Id playerID, Id propName, Id typeName);

  // ---- The same for scripts. Their tables have no type, but can stand for the game's: "int" reads a list of numbers.
  static constexpr const char* ScriptType = "table";
  static void SaveObject(Id playerID, Id propName, const ScriptTable& value, Id typeName = ScriptType);
  static ScriptTable GetObject(Id playerID, Id propName, const ScriptTable& defaultValue, Id typeName = ScriptType);
  static void DeleteObject(Id playerID, Id propName, Id typeName = ScriptType);
  static void SaveObjectList(Id playerID, Id propName, const ScriptTable& list, Id typeName = ScriptType);
  static ScriptTable GetObjectList(Id playerID, Id propName, const ScriptTable& defaultValue, Id typeName = ScriptType);
  static void DeleteObjectList(Id playerID, Id propName, Id typeName = ScriptType);

  // ---- Messages share the entries of texts; none is kept as the empty text.
  /// False when it cannot be saved.
  template <class T>
  static bool SaveProtobufObject(Id playerId, Id propName, const T* value) {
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
  static std::optional<T> GetProtobufObject(Id playerId, Id propName) {
    try {
      std::string stored = GetString(playerId, propName, "");
      return stored.empty() ? std::nullopt : std::optional(ParseMessage<T>(Base64::Decode(stored)));
    } catch (const std::exception&) {
      LogProtobufFailure("get", playerId, propName);
      return std::nullopt;
    }
  }
  static void DeleteProtobufObject(Id playerId, Id propName);
  /// For scripts, whose messages pass as their bytes: Protocol.Bonus(bytes) makes one of them.
  static bool SaveProtobufObject(Id playerId, Id propName, const Bytes& message);
  static std::optional<Bytes> GetProtobufObject(Id playerId, Id propName);

  // ---- Shapes and arrays, for scripts. A missing array is empty.
  static void SaveVector2(Id playerID, Id propName, const Vector2& value);
  static Vector2 GetVector2(Id playerID, Id propName, const Vector2& defaultValue);
  static void DeleteVector2(Id playerID, Id propName);
  static void SaveVector3(Id playerID, Id propName, const Vector3& value);
  static Vector3 GetVector3(Id playerID, Id propName, const Vector3& defaultValue);
  static void DeleteVector3(Id playerID, Id propName);
  static void SaveQuaternion(Id playerID, Id propName, const Quaternion& value);
  static Quaternion GetQuaternion(Id playerID, Id propName, const Quaternion& defaultValue);
  static void DeleteQuaternion(Id playerID, Id propName);
  static void SaveColor(Id playerID, Id propName, const Colour& value);
  static Colour GetColor(Id playerID, Id propName, const Colour& defaultValue);
  static void DeleteColor(Id playerID, Id propName);
  static void SaveBoolArray(Id playerID, Id propName, const std::vector<bool>& value);
  static std::vector<bool> GetBoolArray(Id playerID, Id propName);
  static void DeleteBoolArray(Id playerID, Id propName);
  static void SaveIntArray(Id playerID, Id propName, const std::vector<int>& value);
  static std::vector<int> GetIntArray(Id playerID, Id propName);
  static void DeleteIntArray(Id playerID, Id propName);
  static void SaveFloatArray(Id playerID, Id propName, const std::vector<float>& value);
  static std::vector<float> GetFloatArray(Id playerID, Id propName);
  static void DeleteFloatArray(Id playerID, Id propName);
  static void SaveStringArray(Id playerID, Id propName, const std::vector<std::string>& value);
  static std::vector<std::string> GetStringArray(Id playerID, Id propName);
  static void DeleteStringArray(Id playerID, Id propName);
  static void SaveVector2Array(Id playerID, Id propName, const std::vector<Vector2>& value);
  static std::vector<Vector2> GetVector2Array(Id playerID, Id propName);
  static void DeleteVector2Array(Id playerID, Id propName);
  static void SaveVector3Array(Id playerID, Id propName, const std::vector<Vector3>& value);
  static std::vector<Vector3> GetVector3Array(Id playerID, Id propName);
  static void DeleteVector3Array(Id playerID, Id propName);
  static void SaveQuaternionArray(Id playerID, Id propName, const std::vector<Quaternion>& value);
  static std::vector<Quaternion> GetQuaternionArray(Id playerID, Id propName);
  static void DeleteQuaternionArray(Id playerID, Id propName);
  static void SaveQuaternionArray(Id playerID, Id propName, const std::vector<Colour>& value);
  static std::vector<Colour> GetColorArray(Id playerID, Id propName);
  static void DeleteColorArray(Id playerID, Id propName);

 private:
  static void WriteJson(const std::string& key, const std::string& json);
  /// False when the entry holds no such value.
  static bool ReadJson(const std::string& key, const TypeInfo& type, void* to);
  static void LogProtobufFailure(const char* verb, Id playerId, Id propName);
};

}  // namespace TamberUtils
