#pragma once

class FileHelper {
 public:
  static bool CopyFile(const std::string& oldPath, const std::string& newPath, bool overwrite);
  /// Returns the path of the created folder.
  static std::string CreateFolder(const std::string& path, const std::string& FolderName);
  /// Returns false if a file with the new name exists.
  static bool RenameFile(const std::string& oldpath, const std::string& newpath);
  /// Reads a file that was installed with the game. On Android such a file is inside the app package.
  static std::optional<Bytes> ReadFromStreamingAsset(const std::string& path);
};
