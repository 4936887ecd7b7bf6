#include "engine/core/objects/Template.h"
#include "fuzz/JsonInput.h"
#include "fuzz/Playing.h"

/// Any level's asset must either be refused or be playable.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  static const LinkResolver links{.problem = [](const std::string&) {}};
  RegisterTypesOnce();
  Asset<GameData> level;
  try {
    level = Template::ReadAsset(Json::Parse(TextOf(data, size)), "Fuzz.asset", links).As<GameData>();
  } catch (const JsonError&) {
  }
  if (level) PlayedLevel("Tight", level).Play(80);
  return 0;
}
