#include "config/StringConverter.h"

int64_t StringConverter::ReadEnum(const TypeInfo& type, const std::string& str) {
  int64_t combined = 0;
  for (const std::string& name : Split(str, ',')) {
    std::optional<int64_t> value = TryParseEnum(type, name, LetterCase::Any);
    if (!value) return 0;
    combined |= *value;
  }
  return combined;
}
