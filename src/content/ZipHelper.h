#pragma once
#include "engine/files/Zip.h"

/// Packs and unpacks ZIP archives. Names of entries don't contain the folders above the packed file or folder.
class ZipHelper {
 public:
  /// Unpacks an archive into a folder. Keeps files that are in the folder but not in the archive. May be called on any
  /// thread.
  static void UnZip(const Bytes& data, const std::string& ZipedFolder);
  /// Unpacks an archive into a folder. Does nothing if the archive doesn't exist.
  static void UnZip(const std::string& FileToUpZip, const std::string& ZipedFolder);

  /// Packs a file or a folder. Returns false if it doesn't exist or an error occurs.
  static bool Zip(const std::string& FileToZip, const std::string& ZipedFile, int level);
  static bool ZipFileDictory(const std::string& FolderToZip, const std::string& ZipedFile, int level);
  static bool ZipFileDictory(const std::string& FolderToZip, ZipWriter& s, const std::string& ParentFolderName);
  /// Packs a file. Throws if the file doesn't exist.
  static bool ZipFile(const std::string& FileToZip, const std::string& ZipedFile, int level);
  /// Packs several files. Skips missing files and logs an error for each.
  static void ZipFiles(const std::string& destFile, const std::vector<std::string>& srcFiles);
};
