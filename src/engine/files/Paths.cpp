#include "engine/files/Paths.h"

#include <filesystem>

namespace engine {
namespace {

namespace fs = std::filesystem;

struct Folders {
  std::string persistent, data, streaming;
  void SetData(const std::string& folder) {
    data = folder;
    streaming = folder + "/assets";
  }
};

/// Until the program says otherwise, the package lies beside it, and the player's data in the working directory.
Folders& Current() {
  static Folders folders = [] {
    Folders start;
    start.persistent = (fs::current_path() / "data").string();
    start.SetData((fs::read_symlink("/proc/self/exe").parent_path() / "content/package").string());
    return start;
  }();
  return folders;
}

std::string Whole(const std::string& folder) {
  std::string whole = fs::absolute(folder).lexically_normal().string();
  if (whole.size() > 1 && whole.back() == '/') whole.pop_back();
  return whole;
}

}  // namespace

const std::string& Paths::Persistent() { return Current().persistent; }
const std::string& Paths::Streaming() { return Current().streaming; }
const std::string& Paths::Data() { return Current().data; }

void Paths::Set(const std::string& persistent, const std::string& data) {
  if (!persistent.empty()) Current().persistent = Whole(persistent);
  if (!data.empty()) Current().SetData(Whole(data));
}

std::string Paths::Resolve(std::string_view path) {
  constexpr std::string_view Inner = "!assets/";
  std::string resolved(path);
  if (size_t at = resolved.find(Inner); at != std::string::npos) resolved[at] = '/';
  return resolved;
}

bool Paths::Writable(std::string_view path) {
  std::string whole = Whole(Resolve(path));
  return whole != Data() && !whole.starts_with(Data() + "/");
}

}  // namespace engine
