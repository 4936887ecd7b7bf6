#pragma once
#include "engine/files/Zip.h"

/// Archives of whole files and folders. An entry bears the name of its file, without the folders above it.
class ZipHelper {
 public:
  /// Files in the folder that the archive does not name stay. Free on every thread.
  static void UnZip(const Bytes& data, const std::string& ZipedFolder);
  /// Does nothing when there is no such archive.
  static void UnZip(const std::string& FileToUpZip, const std::string& ZipedFolder);

  /// A folder or a file; false when it is neither, or when something went wrong.
  static bool Zip(const std::string& FileToZip, const std::string& ZipedFile, int level);
  static bool ZipFileDictory(const std::string& FolderToZip, const std::string& ZipedFile, int level);
  static bool ZipFileDictory(const std::string& FolderToZip, ZipWriter& s, const std::string& ParentFolderName);
  /// Throws when there is no such file.
  static bool ZipFile(const std::string& FileToZip, const std::string& ZipedFile, int level);
  /// Files that are missing are left out, with a log line.
  static void ZipFiles(const std::string& destFile, const std::vector<std::string>& srcFiles);
};
