#include "engine/files/text/Json.h"

#include "fuzz/Fuzz.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  try {
    Json json = Json::Parse(TextOf(data, size));
    Json again = Json::Parse(json.Write());
    Require(again == json && Json::Parse(json.Write(true)) == json);
    json.To<Table<std::string, std::vector<std::optional<float>>>>();
  } catch (const JsonError&) {
  }
  return 0;
}
