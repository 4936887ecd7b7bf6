#include "player/TamberPlayerPref.h"

#include "framework/SimpleSingleton.h"
#include "player/EncryPlayerPrefs.h"

namespace TamberUtils {
namespace {

/// They end with the application, as the preferences do.
struct Caches : SimpleSingleton<Caches> {
  Table<std::string, int> Ints;
  Table<std::string, std::string> Strings;
};

template <class T>
T Remembered(Table<std::string, T>& cache, const std::string& key, const T& defaultValue, auto read) {
  if (const T* known = cache.Find(key)) return *known;
  T value = read(key, defaultValue);
  cache.Set(key, value);
  return value;
}

}  // namespace

std::string TamberPlayerPref::GetKeyName(const std::string& playerID, const std::string& propName,
                                         const std::string& typeName) {
  return Format(KEY_FORMAT, playerID, typeName, propName);
}

void TamberPlayerPref::SaveInt(const std::string& playerID, const std::string& propName, int value) {
  std::string key = GetKeyName(playerID, propName, "TYPE_INT");
  EncryPlayerPrefs::SetInt(key, value);
  Caches::Instance()->Ints.Set(key, value);
}

int TamberPlayerPref::GetInt(const std::string& playerID, const std::string& propName, int defaultValue) {
  std::string key = GetKeyName(playerID, propName, "TYPE_INT");
  return Remembered(Caches::Instance()->Ints, key, defaultValue, &EncryPlayerPrefs::GetInt);
}

void TamberPlayerPref::SaveString(const std::string& playerID, const std::string& propName, const std::string& value) {
  std::string key = GetKeyName(playerID, propName, "TYPE_STRING");
  EncryPlayerPrefs::SetString(key, value);
  Caches::Instance()->Strings.Set(key, value);
}

std::string TamberPlayerPref::GetString(const std::string& playerID, const std::string& propName,
                                        const std::string& defaultValue) {
  std::string key = GetKeyName(playerID, propName, "TYPE_STRING");
  return Remembered(Caches::Instance()->Strings, key, defaultValue, &EncryPlayerPrefs::GetString);
}

void TamberPlayerPref::LogProtobufFailure(const char* verb, const std::string& playerId, const std::string& propName) {
  Log::Error("[PlayerPrefProtobuf] {} protobuf object failed, playerid: {}, prop: {}", verb, playerId, propName);
}

}  // namespace TamberUtils
