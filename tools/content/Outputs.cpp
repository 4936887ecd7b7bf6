#include "tools/content/Outputs.h"

#include <filesystem>

#include "engine/files/Digests.h"
#include "engine/files/Files.h"
#include "engine/files/text/Json.h"

namespace content {
namespace {

constexpr const char* Memory = "/outputs.json";

std::string Md5(std::span<const uint8_t> bytes) { return Digests::Hex(Digests::Md5(bytes)); }

Bytes BytesOf(std::string_view text) { return {text.begin(), text.end()}; }

}  // namespace

Outputs::Outputs(std::string folder) : _folder(std::move(folder)) {
  auto text = Files::ReadText(_folder + Memory);
  if (!text) return;
  Json memory = Json::Parse(*text);
  for (const auto& [file, made] : memory.AsObject())
    _before.Set(file, {made[0].AsText(), made[1].AsText(), made[2].AsInteger()});
}

Outputs::Made Outputs::Make(const std::string& file, const std::string& recipe, const std::function<Bytes()>& make) {
  std::string digest = Md5(BytesOf(recipe));
  const Made* old = _before.Find(file);
  if (!old || old->Recipe != digest || !Files::Exists(_folder + "/" + file)) {
    Bytes bytes = make();
    Files::Delete(_folder + Memory);  // a run that is cut off is not trusted
    if (!Files::Write(_folder + "/" + file, bytes)) throw std::runtime_error("cannot write " + file);
    _now.Set(file, {digest, Md5(bytes), static_cast<int64_t>(bytes.size())});
  } else {
    _now.Set(file, *old);
  }
  return *_now.Find(file);
}

Bytes Outputs::Read(const std::string& file) const { return Files::Read(_folder + "/" + file).value(); }

void Outputs::Finish() {
  namespace fs = std::filesystem;
  for (auto [file, made] : _before)
    if (!_now.Has(file)) Files::Delete(_folder + "/" + file);
  Json memory(Json::Members{});
  for (auto [file, made] : _now) memory.Set(file, Json::Items{made.Recipe, made.Md5, made.Size});
  if (!Files::WriteText(_folder + Memory, memory.Write(true))) throw std::runtime_error("cannot write to " + _folder);
}

}  // namespace content
