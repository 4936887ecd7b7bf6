#include "engine/files/Paths.h"

#include <atomic>
#include <filesystem>
#include <mutex>

namespace engine {
namespace {

namespace fs = std::filesystem;

struct Folders {
  std::string persistent, package, streaming;
  void SetPackageFolder(const std::string& folder) {
    package = folder;
    streaming = folder + "/assets";
  }
};

/// Default folders until Paths::Set() is called: the package is next to the program, and the player's data is in the
/// working directory.
Folders& CurrentFolders() {
  static Folders folders = [] {
    Folders start;
    start.persistent = (fs::current_path() / "data").string();
    start.SetPackageFolder((fs::read_symlink("/proc/self/exe").parent_path() / "content/package").string());
    return start;
  }();
  return folders;
}

/// The folders of updates. They need a lock, because other threads read sounds and fonts.
struct Updated {
  std::mutex lock;
  std::vector<std::string> folders;
  std::atomic<bool> haveChanged = false;  // atomic, so that each load can check it without the lock
};
Updated& UpdatesState() {
  static Updated updated;
  return updated;
}

std::string AbsolutePath(const std::string& folder) {
  std::string whole = fs::absolute(folder).lexically_normal().string();
  if (whole.size() > 1 && whole.back() == '/') whole.pop_back();
  return whole;
}

}  // namespace

const std::string& Paths::Persistent() { return CurrentFolders().persistent; }
const std::string& Paths::PackageAssetsFolder() { return CurrentFolders().streaming; }
const std::string& Paths::PackageFolder() { return CurrentFolders().package; }

void Paths::Set(const std::string& persistent, const std::string& package) {
  if (!persistent.empty()) CurrentFolders().persistent = AbsolutePath(persistent);
  if (!package.empty()) CurrentFolders().SetPackageFolder(AbsolutePath(package));
}

void Paths::SetUpdates(std::vector<std::string> folders) {
  std::lock_guard hold(UpdatesState().lock);
  UpdatesState().folders = std::move(folders);
  UpdatesState().haveChanged = true;
}
bool Paths::ConsumeUpdatesChanged() { return UpdatesState().haveChanged && UpdatesState().haveChanged.exchange(false); }
std::vector<std::string> Paths::Updates() {
  std::lock_guard hold(UpdatesState().lock);
  return UpdatesState().folders;
}

std::string Paths::ShippedPath(const std::string& file) {
  const std::vector<std::string> updates = Updates();
  for (auto folder = updates.rbegin(); folder != updates.rend(); ++folder)
    if (const std::string newer = *folder + "/assets/" + file; fs::exists(newer)) return newer;
  return PackageAssetsFolder() + "/" + file;
}

std::string Paths::Resolve(std::string_view path) {
  constexpr std::string_view Inner = "!assets/";
  std::string resolved(path);
  if (size_t at = resolved.find(Inner); at != std::string::npos) resolved[at] = '/';
  return resolved;
}

bool Paths::Writable(std::string_view path) {
  std::string whole = AbsolutePath(Resolve(path));
  return whole != PackageFolder() && !whole.starts_with(PackageFolder() + "/");
}

}  // namespace engine
