#pragma once
#include <filesystem>
#include <functional>
#include <string>
#include <vector>

#include "engine/core/Table.h"
#include "engine/core/Values.h"

namespace content {

/// How a file is converted for players.
enum class Form { Copied, Enciphered, Blocks, Atlas };

struct SourceFile {
  std::string From;    // path of the source file
  std::string Path;    // path in the game, for example "Config/KeyValue/KeyValueInfo.bytes"
  std::string Recipe;  // a text that changes if the file changes
  std::string Group;   // only set for a pack's files that are in no bundle: the name of the pack
  Form Change = Form::Copied;
  std::string Picture;               // for a list of sprites: its picture
  std::vector<std::string> Sequels;  // other tables, whose rows are appended to this one
  std::string Resource() const;      // Returns the path by which the game loads it.
  /// Returns the content of the source file. A table is returned as the game reads it, with its appended rows.
  Bytes Read() const;
  /// Returns a digest of the content before encryption.
  std::string Digest() const;
  /// Returns the rows of a sheet by their digests. Each key has two parts: a short digest of the first cell, and one of
  /// the row.
  Table<std::string, std::string> Rows() const;
  static constexpr size_t KeyLength = 4, RowLength = 8;
};

/// Files that are loaded together: the content that is built in, or one bundle.
struct SourceGroup {
  std::string Name;  // name of the bundle; empty for built-in content
  std::string Pack;
  std::vector<SourceFile> Files;
  std::string Key() const;  // "Chapter2/garden", or "Resources" for built-in content
  std::string Recipe() const;
};

/// Returns the lines of all text files in the folder, each with its place ("file:line").
std::vector<std::pair<std::string, std::string>> LinesBelow(const std::string& folder);

/// All files in the folders of assets, grouped into built-in content, bundles and packs. The rules are in the README of
/// the first folder.
struct Sources {
  explicit Sources(const std::vector<std::string>& folders);
  /// Stores the pictures whose paths begin with `start` as compressed textures, which consist of blocks of pixels.
  void CompressPictures(const std::string& start);
  /// True if there is a scene to start in. Tests also build parts of a game, which may refer to names that are not in
  /// these folders.
  bool IsWholeGame() const;
  /// Calls `step` for each file, including those in packs.
  void EachFile(const std::function<void(const SourceFile&)>& step) const;

  std::string Folder;  // the folder of hand-written files; the other folders have generated files
  SourceGroup BuiltIn;
  std::vector<SourceFile> Shipped;
  std::vector<SourceGroup> PackBundles;
  std::vector<SourceFile> PackFiles;
  std::vector<std::string> Problems;

 private:
  void AddFile(const std::filesystem::path& from, std::string path);
  void AddToBuiltIn(SourceFile file);
  /// Finds the lists of sprites, which lie beside their pictures.
  static void FindAtlases(SourceGroup& group);
  void FindClashes(const std::vector<SourceFile>& files, std::string (*nameOf)(const std::filesystem::path& path));
};

}  // namespace content
