#include "engine/files/AssetSet.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Workers.h"

namespace engine {
namespace {

AssetSet* reading = nullptr;

Table<const TypeInfo*, std::unique_ptr<AssetLoader>>& Loaders() {
  static Table<const TypeInfo*, std::unique_ptr<AssetLoader>> loaders;
  return loaders;
}

/// That of the type itself, else of a base.
const AssetLoader* FindLoader(const TypeInfo& type) {
  if (auto* own = Loaders().Find(&type)) return own->get();
  for (auto [known, loader] : Loaders())
    if (type.Is(*known)) return loader.get();
  return nullptr;
}
const AssetLoader* LoaderOf(const TypeInfo& type) {
  const AssetLoader* loader = FindLoader(type);
  if (!loader) Log::Error("There is no way to load a {}", type.name);
  return loader;
}

std::string LowerCase(std::string text) {
  for (char& c : text)
    if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
  return text;
}

/// Finishing what workers have read may take this much of a frame; the rest waits for the next one.
class FrameShare {
 public:
  static bool Left() {
    if (_frame != Clock::Frame()) _frame = Clock::Frame(), _used = 0;
    return _used < Seconds;
  }
  FrameShare() : _start(Clock::Real()) {}
  ~FrameShare() { _used += Clock::Real() - _start; }

 private:
  static constexpr float Seconds = 0.004f;
  static inline int _frame = 0;
  static inline float _used = 0;
  float _start;
};

/// "UIIcons/Atlas:red" is one part of a file.
std::pair<std::string, std::string> SplitPart(const std::string& path) {
  size_t colon = path.rfind(':');
  if (colon == std::string::npos) return {path, ""};
  return {path.substr(0, colon), path.substr(colon + 1)};
}

std::shared_ptr<Tracked> Pick(const std::shared_ptr<std::vector<AssetPart>>& contents, const std::string& part) {
  if (!contents) return nullptr;
  for (const AssetPart& one : *contents)
    if (part.empty() || one.Name == part) return {contents, one.Thing.get()};
  return nullptr;
}

void AddTo(AssetSet::Things& things, const std::shared_ptr<std::vector<AssetPart>>& contents) {
  if (!contents) return;
  for (const AssetPart& one : *contents) things.emplace_back(contents, one.Thing.get());
}

}  // namespace

void AssetSet::AddLoader(const TypeInfo& type, AssetLoader loader) {
  auto& place = Loaders()[&type];
  if (place)
    *place = std::move(loader);
  else
    place = std::make_unique<AssetLoader>(std::move(loader));
}

bool AssetSet::Knows(const TypeInfo& type) { return FindLoader(type); }

AssetSet* AssetSet::Reading() { return reading; }

AssetSet::AssetSet(std::string place, Reader reader) : _place(std::move(place)), _reader(std::move(reader)) {}

void AssetSet::Add(const std::string& file, bool shortName) {
  size_t slash = file.rfind('/'), dot = file.rfind('.');
  if (dot == std::string::npos || (slash != std::string::npos && dot < slash)) dot = file.size();
  _files.push_back({file, file.substr(0, dot), file.substr(dot), {}});
  std::string path = LowerCase(_files.back().path);
  if (shortName && slash != std::string::npos) _byPath.emplace(path.substr(slash + 1), &_files.back());
  _byPath.emplace(std::move(path), &_files.back());
}

AssetSet::File* AssetSet::Find(const AssetLoader& loader, const std::string& path) {
  auto [from, to] = _byPath.equal_range(LowerCase(path));
  for (const std::string& ending : loader.Endings)
    for (auto at = from; at != to; ++at)
      if (at->second->ending == ending) return at->second;
  return nullptr;
}

/// One file, or all of a folder in order of path.
std::vector<AssetSet::File*> AssetSet::FindAll(const AssetLoader& loader, const std::string& path) {
  if (File* one = Find(loader, path)) return {one};
  std::string folder = path.empty() ? "" : LowerCase(path) + "/";
  std::vector<File*> all;
  for (auto at = _byPath.lower_bound(folder); at != _byPath.end() && at->first.starts_with(folder); ++at)
    if (std::find(loader.Endings.begin(), loader.Endings.end(), at->second->ending) != loader.Endings.end())
      all.push_back(at->second);
  return all;
}

AssetSet::Made& AssetSet::MadeOf(File& file, const AssetLoader& loader) {
  for (Made& made : file.made)
    if (made.loader == &loader) return made;
  return file.made.emplace_back(Made{&loader, {}, {}});
}

/// What code has destroyed by hand is read again.
AssetSet::Contents AssetSet::Held(File& file, const AssetLoader& loader) {
  Contents contents = MadeOf(file, loader).held.lock();
  if (!contents) return nullptr;
  bool whole = std::none_of(contents->begin(), contents->end(), [](auto& part) { return part.Thing->Forgotten(); });
  return whole ? contents : nullptr;
}

AssetSet::Decoded AssetSet::Decode(const File& file, const AssetLoader& loader) const {
  auto beside = [&](std::string_view ending) -> std::optional<Bytes> {
    auto [from, to] = _byPath.equal_range(LowerCase(file.path));
    for (auto at = from; at != to; ++at)
      if (at->second->ending == ending) return _reader(at->second->name);
    return {};
  };
  Decoded decoded{{file.path, file.ending, _reader(file.name), beside}, nullptr};
  decoded.data = loader.Decode(decoded.file);
  return decoded;
}

AssetSet::Contents AssetSet::Finish(File& file, const AssetLoader& loader, Decoded decoded) {
  struct Scope {
    explicit Scope(AssetSet* set) : before(std::exchange(reading, set)) {}
    ~Scope() { reading = before; }
    AssetSet* before;
  } scope(this);
  FrameShare share;
  auto contents = std::make_shared<std::vector<AssetPart>>(loader.Finish(decoded.file, decoded.data.get()));
  std::erase_if(*contents, [](const AssetPart& part) { return !part.Thing; });
  MadeOf(file, loader).held = contents;
  return contents;
}

AssetSet::Contents AssetSet::Read(File& file, const AssetLoader& loader) {
  if (Contents held = Held(file, loader)) return held;
  try {
    return Finish(file, loader, Decode(file, loader));
  } catch (const std::exception& error) {
    Log::Error("{}/{} cannot be read: {}", _place, file.name, error.what());
    return nullptr;
  }
}

Task<AssetSet::Contents> AssetSet::ReadAsync(File& file, const AssetLoader& loader) {
  if (!MadeOf(file, loader).underWay.Done()) return MadeOf(file, loader).underWay;
  auto task = ReadNowAsync(shared_from_this(), file, loader);
  MadeOf(file, loader).underWay = task;
  return task;
}

Task<AssetSet::Contents> AssetSet::ReadNowAsync(std::shared_ptr<AssetSet> self, File& file, const AssetLoader& loader) {
  struct Scope {  // a task that has ended would hold the asset
    ~Scope() { made().underWay = {}; }
    std::function<Made&()> made;
  } scope{[&]() -> Made& { return MadeOf(file, loader); }};
  if (Contents held = Held(file, loader)) {
    co_await NextFrame();
    co_return held;
  }
  try {
    Decoded decoded = co_await Workers::Run([self, &file, &loader] { return self->Decode(file, loader); });
    while (!FrameShare::Left()) co_await NextFrame();
    if (Contents held = Held(file, loader)) co_return held;  // somebody could not wait
    co_return Finish(file, loader, std::move(decoded));
  } catch (const std::exception& error) {
    Log::Error("{}/{} cannot be read: {}", _place, file.name, error.what());
  }
  co_return nullptr;
}

std::shared_ptr<Tracked> AssetSet::Load(const TypeInfo& type, const std::string& path) {
  auto [name, part] = SplitPart(path);
  const AssetLoader* loader = LoaderOf(type);
  File* file = loader ? Find(*loader, name) : nullptr;
  return file ? Pick(Read(*file, *loader), part) : nullptr;
}

AssetSet::Things AssetSet::LoadAll(const TypeInfo& type, const std::string& path) {
  Things things;
  if (const AssetLoader* loader = LoaderOf(type))
    for (File* file : FindAll(*loader, path)) AddTo(things, Read(*file, *loader));
  return things;
}

Task<std::shared_ptr<Tracked>> AssetSet::LoadAsync(const TypeInfo& type, std::string path) {
  auto [name, part] = SplitPart(path);
  const AssetLoader* loader = LoaderOf(type);
  File* file = loader ? Find(*loader, name) : nullptr;
  if (file) co_return Pick(co_await ReadAsync(*file, *loader), part);
  co_await NextFrame();
  co_return nullptr;
}

Task<AssetSet::Things> AssetSet::LoadAllAsync(const TypeInfo& type, std::string path) {
  Things things;
  const AssetLoader* loader = LoaderOf(type);
  std::vector<File*> files = loader ? FindAll(*loader, path) : std::vector<File*>();
  std::vector<Task<Contents>> reads;
  for (File* file : files) reads.push_back(ReadAsync(*file, *loader));
  if (reads.empty()) co_await NextFrame();
  for (Task<Contents>& read : reads) AddTo(things, co_await read);
  co_return things;
}

void AssetSet::ForgetUnused() {
  for (File& file : _files)
    std::erase_if(file.made, [](const Made& made) { return made.held.expired() && made.underWay.Done(); });
}

}  // namespace engine
