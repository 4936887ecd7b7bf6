#include "content/SafeName.h"

#include <filesystem>

#include "engine/files/Paths.h"

bool SafeName::StaysInFolder(const std::string& name, const std::string& listForLog) {
  std::filesystem::path path = Paths::Resolve(name);  // resolved in the same way as when the file is opened
  bool safe = path.is_relative() && std::find(path.begin(), path.end(), "..") == path.end();
  if (!safe) Log::Error("{} names a file outside its folder: {}", listForLog, name);
  return safe;
}
