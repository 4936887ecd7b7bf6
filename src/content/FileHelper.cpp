#include "content/FileHelper.h"

#include <filesystem>

#include "engine/files/FileRequest.h"
#include "engine/files/Files.h"
#include "framework/platform/DeviceUtility.h"

bool FileHelper::CopyFile(const std::string& oldPath, const std::string& newPath, bool overwrite) {
  if (Files::FileExists(oldPath) && (overwrite || !Files::FileExists(newPath))) return Files::Copy(oldPath, newPath);
  Log::Warning("File is already existed. Can not copy");
  return false;
}

std::string FileHelper::CreateFolder(const std::string& path, const std::string& FolderName) {
  std::string folder = std::filesystem::path(path) / FolderName;
  Files::MakeFolder(folder);
  return folder;
}

bool FileHelper::RenameFile(const std::string& oldpath, const std::string& newpath) {
  return Files::FileExists(oldpath) && !Files::FileExists(newpath) && Files::Move(oldpath, newpath);
}

std::optional<Bytes> FileHelper::ReadFromStreamingAsset(const std::string& path) {
  if (!DeviceUtility::IsAndroid()) return Files::Read(path);
  FileRequest request(path);
  request.Wait();
  if (request.Kind() == Failure::None) return request.Body();
  Log::Warning("ReadFromStreamingAsset Error: {} path = {}", request.Error(), path);
  return {};
}
