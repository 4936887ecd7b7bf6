#include "tools/content/Outputs.h"

#include "engine/files/Digests.h"
#include "engine/files/Files.h"
#include "engine/files/text/Json.h"

namespace content {
namespace {

constexpr const char* Memory = "/outputs.json";

std::string Md5(std::span<const uint8_t> bytes) { return Digests::Hex(Digests::Md5(bytes)); }

Bytes BytesOf(std::string_view text) { return {text.begin(), text.end()}; }

/// Deletes temporary files of killed runs. They are named "name~N" and lie beside the final file.
void DeleteDrafts(const std::string& folder) {
  Files::DeleteMatching(folder, "*~*[0-9]");
  for (const std::string& inside : Files::ListFolders(folder)) DeleteDrafts(folder + "/" + inside);
}

}  // namespace

Outputs::Outputs(std::string folder) : _folder(std::move(folder)) {
  auto text = Files::ReadText(_folder + Memory);
  if (!text || text->empty()) return;  // the file may be empty after a power failure
  Json memory = Json::Parse(*text);
  for (const auto& [file, made] : memory.AsObject())
    _before.Set(file, {made[0].AsText(), made[1].AsText(), made[2].AsInteger()});
}

/// Stores what each file was made from, even if the build fails. So the next build need not make the finished files
/// again.
Outputs::~Outputs() {
  if (_changing) StoreRecipes(true);
}

Outputs::Made Outputs::Make(const std::string& file, const std::string& recipe, const std::function<Bytes()>& make) {
  const Made* old = _before.Find(file);
  Made made{Md5(BytesOf(recipe))};
  if (old && old->Recipe == made.Recipe && IsWhole(file, *old)) {
    made = *old;
  } else {
    Bytes bytes = make();
    MarkRecipesUntrusted();
    if (!Files::Write(_folder + "/" + file, bytes)) throw std::runtime_error("cannot write " + file);
    made.Md5 = Md5(bytes);
    made.Size = static_cast<int64_t>(bytes.size());
  }
  std::lock_guard lock(_lock);
  _now.Set(file, made);
  return made;
}

/// Call this before the first change of a file. Marks the stored recipes as not trusted until the build has ended. If
/// the build is killed, the next build makes all files again. It still knows the names of the old files, and deletes
/// those that it no longer needs.
void Outputs::MarkRecipesUntrusted() {
  std::lock_guard lock(_lock);
  if (!_changing && !StoreRecipes(false)) throw std::runtime_error("cannot write to " + _folder);
  _changing = true;
}

/// Checks the size, because a new file may be empty after a power failure.
bool Outputs::IsWhole(const std::string& file, const Made& made) const {
  const std::string path = _folder + "/" + file;
  return Files::FileExists(path) && Files::Size(path) == made.Size;
}

Bytes Outputs::Read(const std::string& file) const { return Files::Read(_folder + "/" + file).value(); }

void Outputs::DeleteOutdated(const std::string& kept) {
  for (auto [file, made] : _before)
    if (!_now.Has(file) && (kept.empty() || !file.starts_with(kept))) Files::Delete(_folder + "/" + file);
  DeleteDrafts(_folder);
  _before.Clear();
  if (!StoreRecipes(true)) throw std::runtime_error("cannot write to " + _folder);
  _changing = false;
}

/// Stores what each file was made from. If `trusted` is false, the next build makes all files again.
bool Outputs::StoreRecipes(bool trusted) const {
  auto all = _before;
  for (auto [file, made] : _now) all.Set(file, made);
  Json::Members memory;
  for (auto [file, made] : all) memory.push_back({file, Json::Items{trusted ? made.Recipe : "", made.Md5, made.Size}});
  return Files::WriteText(_folder + Memory, Json(std::move(memory)).Write(true));
}

}  // namespace content
