#include "player/EncryPlayerPrefs.h"

#include "engine/files/Preferences.h"
#include "engine/files/text/Text.h"
#include "player/AESEncryption.h"

namespace TamberUtils {

void EncryPlayerPrefs::SetInt(const std::string& key, int value) { SetString(key, ToText(value)); }

int EncryPlayerPrefs::GetInt(const std::string& key, int defaultValue) {
  std::optional<int> value = TryParse<int>(GetString(key, ToText(defaultValue)));
  if (!value) throw std::runtime_error("the stored value of " + key + " is no whole number");
  return *value;
}

void EncryPlayerPrefs::SetString(const std::string& key, const std::string& value) {
  Preferences::SetText(AESEncryption::Encrypt(key), AESEncryption::Encrypt(value));
}

std::string EncryPlayerPrefs::GetString(const std::string& key, const std::string& defaultValue) {
  std::string stored = Preferences::GetText(AESEncryption::Encrypt(key));
  return stored.empty() ? defaultValue : AESEncryption::Decrypt(stored);
}

}  // namespace TamberUtils
