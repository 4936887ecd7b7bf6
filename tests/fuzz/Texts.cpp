#include "engine/core/Log.h"
#include "engine/files/text/Date.h"
#include "engine/files/text/Text.h"
#include "fuzz/Fuzz.h"

namespace {

template <class T>
void ReadNumber(std::string_view text) {
  auto value = TryParse<T>(text);
  if (value && *value == *value) Require(TryParse<T>(ToText(*value)) == value);
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  Log::Switch(false);
  std::string_view text = TextOf(data, size);
  ReadNumber<int>(text);
  ReadNumber<uint64_t>(text);
  ReadNumber<float>(text);
  ReadNumber<double>(text);
  Format(text, -7, 1234.5678, "x");

  std::string clean = CleanUtf8(text);
  Require(CleanUtf8(clean) == clean);
  int units = Utf16Length(clean);
  Require(Utf16Length(TruncateToUtf16Length(clean, units / 2)) <= units / 2);
  Require(EqualsIgnoreCase(clean, ToLower(clean)));

  if (auto date = Date::ReadAny(text)) Require(Date::ReadAny(date->LocalIsoText()) == date);
  Date::Read(text, "yyyy/MM/dd HH:mm:ss:ffff");
  return 0;
}
