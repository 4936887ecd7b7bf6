#pragma once

class FileHelper {
 public:
  static bool CopyFile(const std::string& oldPath, const std::string& newPath, bool overwrite);
  /// Gives its whole path.
  static std::string CreateFolder(const std::string& path, const std::string& FolderName);
  /// Never over another file.
  static bool RenameFile(const std::string& oldpath, const std::string& newpath);
  /// On the phone such a file lies inside the package.
  static std::optional<Bytes> ReadFromStreamingAsset(const std::string& path);
};
