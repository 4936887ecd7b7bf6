#include "tools/content/Builder.h"

#include "config/LuaScriptCrypto.h"
#include "engine/core/Log.h"
#include "engine/core/time/Workers.h"
#include "engine/draw/pictures/Picture.h"
#include "engine/files/Digests.h"
#include "engine/files/Files.h"
#include "engine/files/Paths.h"
#include "engine/files/Signatures.h"
#include "engine/files/Zip.h"
#include "tools/content/Checker.h"
#include "tools/content/Insides.h"
#include "tools/content/ScriptNames.h"

namespace content {
namespace {

constexpr int Recipes = 4;  // another number when files are made in another way
constexpr const char* LocalPack = "StreamingAssets";

/// What is wrong with the assets is an error line in the log, whoever finds it, and what only seems so is a warning.
struct Findings {
  Findings() { Log::Lines.Add({this, &Findings::OnLine}); }
  ~Findings() { Log::Lines.Remove({this, &Findings::OnLine}); }
  void OnLine(const std::string& text, const std::string&, LogKind kind) {
    errors += kind == LogKind::Error;
    if (kind == LogKind::Warning) warnings.push_back(text);
  }
  int errors = 0;
  Json::Items warnings;
};

/// Content must fit the program's types, and its tables name pictures, classes and pools.
std::string StateOfProgram() {
  const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe");
  return fmt::format("{} {}", std::filesystem::file_size(program),
                     std::filesystem::last_write_time(program).time_since_epoch().count());
}

Bytes BytesOf(std::string_view text) { return {text.begin(), text.end()}; }

/// All but its two lines of heading.
void AppendRows(Bytes& table, std::string_view sequel) {
  for (int line = 0; line < 2; ++line) sequel.remove_prefix(sequel.find('\n') + 1);
  if (!table.empty() && table.back() != '\n') table.push_back('\n');
  table.insert(table.end(), sequel.begin(), sequel.end());
}

Bytes AddInsides(const Bytes& atlas, const std::string& file) {
  const auto picture = DecodePicture(Files::Read(file).value());
  if (!picture) return atlas;  // the game will tell
  return BytesOf(
      WithInsides(Json::Parse({reinterpret_cast<const char*>(atlas.data()), atlas.size()}), *picture).Write());
}

/// A line of a sheet.
std::string Row(const std::vector<std::string>& cells) {
  std::string row;
  for (std::string cell : cells) {
    for (size_t at = 0; (at = cell.find('"', at)) != std::string::npos; at += 2) cell.insert(at, 1, '"');
    row += (row.empty() ? "\"" : ",\"") + cell + "\"";
  }
  return row + "\n";
}

std::string Joined(const std::vector<std::string>& names) {
  std::string all;
  for (const std::string& name : names) all += (all.empty() ? "" : "|") + name;
  return all;
}

}  // namespace

void Builder::Build(const std::vector<std::string>& assets, const std::string& out, const std::string& privateKey) {
  Paths::Set(out, assets.front());  // nothing can be written among the assets
  Builder build(assets, out);
  build.CheckContent();
  build.CheckScripts();
  if (build._settings.Has("compressed"))
    for (const Json& start : build._settings["compressed"].AsList()) build._sources.Compress(start.AsText());
  build.MakePackage();
  build.MakePacks();
  build.MakePatches(privateKey);
  build._outputs.Finish();
}

Builder::Builder(const std::vector<std::string>& assets, const std::string& out)
    : _sources(assets),
      _outputs(out),
      _settings(Json::Parse(Files::ReadText(assets.front() + "/build.json").value())) {}

void Builder::CheckContent() {
  std::string recipe = StateOfProgram() + _sources.BuiltIn.Recipe();
  for (const SourceGroup& bundle : _sources.PackBundles) recipe += bundle.Recipe();
  for (const SourceGroup& bundle : _sources.PatchBundles) recipe += bundle.Recipe();
  bool isChecked = false;
  Make("checked.json", recipe, [&] {
    Findings found;
    for (const std::string& problem : _sources.Problems) Log::Error(problem);
    Checker checker(_sources);
    if (found.errors > 0) throw std::runtime_error(fmt::format("{} errors in the assets", found.errors));
    isChecked = true;
    return BytesOf(Json().Set("needs", ToJson(checker.Needs)).Set("warnings", found.warnings).Write());
  });
  const Bytes checked = _outputs.Read("checked.json");
  const Json result = Json::Parse({reinterpret_cast<const char*>(checked.data()), checked.size()});
  _needs = result["needs"];
  if (isChecked) return;
  for (const Json& warning : result["warnings"].AsList()) Log::Warning(warning.AsText());  // until it is mended
}

/// Each time: an operation may have gone from the program. Updates that are built apart from the game also call what
/// its own scripts have, which nobody can tell here.
void Builder::CheckScripts() const {
  if (!_sources.IsGame()) return;
  std::vector<const SourceFile*> scripts;
  const auto add = [&](const SourceGroup& group) {
    for (const SourceFile& file : group.Files)
      if (file.From.ends_with(".lua")) scripts.push_back(&file);
  };
  add(_sources.BuiltIn);
  for (const SourceGroup& bundle : _sources.PackBundles) add(bundle);
  for (const SourceGroup& bundle : _sources.PatchBundles) add(bundle);
  Findings found;
  ScriptNames{scripts};
  if (found.errors > 0) throw std::runtime_error(fmt::format("{} names of nothing in the scripts", found.errors));
}

Outputs::Made Builder::Make(const std::string& file, const std::string& recipe, const std::function<Bytes()>& make) {
  std::string cipher = Digests::Hex(LuaScriptCrypto::Encrypt({}));  // changes with its key
  return _outputs.Make(file, fmt::format("{}\n{}\n{}\n{}", Recipes, cipher, _settings.Write(), recipe), make);
}

Outputs::Made Builder::MakeFrom(const std::string& file, const SourceFile& source) {
  return Make(file, source.Recipe, [&] { return Shape(source); });
}

/// On all cores: the package is nearly all that is made, and its pictures take long.
void Builder::MakeFiles(const std::string& folder, const std::vector<SourceFile>& files) {
  std::atomic<size_t> next = 0;
  std::vector<Thread> makers;
  for (unsigned core = 0; core < std::max(1u, std::thread::hardware_concurrency()); ++core)
    makers.emplace_back("maker", [&] {
      for (size_t at = next++; at < files.size(); at = next++) MakeFrom(folder + files[at].Path, files[at]);
    });
  for (Thread& maker : makers) maker.Join();
}

Bytes Builder::Shape(const SourceFile& file) const {
  Bytes bytes = Files::Read(file.From).value();
  for (const std::string& sequel : file.Sequels) AppendRows(bytes, Files::ReadText(sequel).value());
  if (file.Change == Form::Blocks) {
    auto picture = DecodePicture(bytes);
    if (!picture) throw std::runtime_error(file.From + " is no picture that can be shown");
    return EncodeBlocks(*picture);
  }
  if (file.Change == Form::Atlas) return AddInsides(bytes, file.Picture);
  return file.Change == Form::Enciphered ? LuaScriptCrypto::Encrypt(bytes) : bytes;
}

void Builder::MakePackage() {
  MakeFiles("package/resources/", _sources.BuiltIn.Files);
  MakeFiles("package/assets/", _sources.Shipped);
  std::string scenes;
  for (const Json& name : _settings["scenes"].AsList()) scenes += name.AsText() + "\n";
  Make("package/scenes.txt", scenes, [&] { return BytesOf(scenes); });
}

/// An archive whose names are the paths of assets.
Bytes Builder::PackBundle(const SourceGroup& bundle) const {
  auto archive = std::make_shared<Bytes>();
  ZipWriter writer(archive);
  for (const SourceFile& file : bundle.Files) writer.Add(file.Path, Shape(file), 0);
  writer.Finish();
  return std::move(*archive);
}

std::vector<std::string> Builder::NeedsOf(const SourceGroup& bundle) const {
  const Json& needs = _needs[bundle.Key()];
  return needs.IsNull() ? std::vector<std::string>() : needs.To<std::vector<std::string>>();
}

void Builder::MakePacks() {
  for (const SourceGroup& bundle : _sources.PackBundles) {
    Offer(bundle.Pack, bundle.Name, false,
          Make("packed/" + bundle.Key(), bundle.Recipe(), [&] { return PackBundle(bundle); }));
    _packs.AddResources(bundle, NeedsOf(bundle));
  }
  for (const SourceFile& file : _sources.PackFiles)
    Offer(file.Group, file.Resource(), true, MakeFrom("packed/" + file.Group + "/" + file.Resource(), file));

  std::string list = _packs.Document(), sheet = _packs.Sheet();
  Make("package/resources/Configure/JsonEncrypt/ResourceToPackInfo.bytes", sheet,
       [&] { return LuaScriptCrypto::Encrypt(BytesOf(sheet)); });
  if (_packs.Packs.Empty()) return;  // without a list the game asks for no packs
  Make("package/resources/Packs.xml", list, [&] { return BytesOf(list); });
}

/// Puts a packed file where the game looks for it; on the server its name tells what is in it.
void Builder::Offer(const std::string& pack, const std::string& name, bool sound, const Outputs::Made& made) {
  std::string place;
  if (pack == LocalPack)
    place = sound ? "package/assets/LocalWwisePacks/" + name + ".pck" : "package/assets/LocalBundles/" + name;
  else
    place = fmt::format("server/Packs/Release/Android/{}/{}{}_{}.{}", _settings["version"].AsText(),
                        sound ? "Wwise/" : "", name, made.Md5, sound ? "pck" : "ab");
  Make(place, made.Md5, [&] { return _outputs.Read("packed/" + pack + "/" + name); });
  _packs.Add(pack, {name, made.Md5, made.Size, sound});
}

void Builder::MakePatches(const std::string& privateKey) {
  const std::string folder = "server/Hotfix/Release/Android/";
  std::string list =
      Row({"CurVer", "NewVer", "Req", "Path", "MD5"}) + Row({"from", "to", "level", "archive", "digest"});
  for (const auto& [version, patch] : _settings["patches"].AsObject()) {
    std::string recipe = patch.Write(), name = version + ".zip";
    for (const SourceGroup& bundle : _sources.PatchBundles)
      if (bundle.Pack == version) recipe += bundle.Recipe();
    for (const SourceFile& file : _sources.PatchFiles)
      if (file.Group == version) recipe += file.Recipe;
    Outputs::Made made = Make(folder + name, recipe, [&] { return MakePatch(version); });
    list += Row({patch["from"].AsText(), version, std::to_string(patch["level"].AsInt()), name, made.Md5});
  }
  Make(folder + "revisions.txt", list, [&] { return BytesOf(list); });
  if (privateKey.empty()) return;
  Make(folder + "revisions.txt.sig", list + Signatures::PublicKeyOf(privateKey),
       [&] { return Signatures::Sign(privateKey, BytesOf(list)); });
}

Bytes Builder::MakePatch(const std::string& version) const {
  auto archive = std::make_shared<Bytes>();
  ZipWriter writer(archive);
  std::string manifest = Row({"Res", "AB", "Dep"}) + Row({"resource", "bundle", "needs"});
  for (const SourceGroup& bundle : _sources.PatchBundles) {
    if (bundle.Pack != version) continue;
    for (const SourceFile& file : bundle.Files)
      manifest += Row({file.Resource(), bundle.Name, Joined(NeedsOf(bundle))});
    writer.Add(bundle.Name, PackBundle(bundle), 0);
  }
  for (const SourceFile& file : _sources.PatchFiles) {
    if (file.Group != version) continue;
    if (file.Path.ends_with(".pck")) manifest += Row({"pck_" + file.Resource(), file.Resource(), ""});
    writer.Add(file.Path, Shape(file), 0);
  }
  writer.Add("manifest", BytesOf(manifest), 0);
  writer.Finish();
  return std::move(*archive);
}

}  // namespace content
