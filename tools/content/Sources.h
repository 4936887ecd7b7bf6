#pragma once
#include <filesystem>
#include <functional>
#include <string>
#include <vector>

#include "engine/core/Table.h"
#include "engine/core/Values.h"

namespace content {

/// What happens to a file on its way to the player.
enum class Form { Copied, Enciphered, Blocks, Atlas };

struct SourceFile {
  std::string From;    // where it lies
  std::string Path;    // where the game finds it: "Config/KeyValue/KeyValueInfo.bytes"
  std::string Recipe;  // changes with the file
  std::string Group;   // the pack of a file that stands in no bundle
  Form Change = Form::Copied;
  std::string Picture;               // of an atlas's list
  std::vector<std::string> Sequels;  // tables of later folders whose rows follow its own
  std::string Resource() const;      // the path by which the game asks for it
  /// As people or tools wrote it; a table as the game reads it, with its sequels.
  Bytes Read() const;
  /// Of all that it is made of, before it is enciphered.
  std::string Digest() const;
  /// Of a sheet, by short digests: that of the row's first cell, and behind it that of the row.
  Table<std::string, std::string> Rows() const;
  static constexpr size_t KeyLength = 4, RowLength = 8;
};

/// Files that are found together: what the package has built in, or one bundle.
struct SourceGroup {
  std::string Name;  // that of the bundle; empty for the package
  std::string Pack;
  std::vector<SourceFile> Files;
  std::string Key() const;  // "Chapter2/garden", or "Resources"
  std::string Recipe() const;
};

/// Of the files that people have written there, each with its place.
std::vector<std::pair<std::string, std::string>> LinesBelow(const std::string& folder);

/// The folders of assets, sorted by where their files go; the README of the first tells the rules.
struct Sources {
  explicit Sources(const std::vector<std::string>& folders);
  /// The pictures whose paths begin so are turned into blocks.
  void Compress(const std::string& start);
  /// Each game has a scene to begin in. Others, as tests bring them, are parts of one: their names may stand for
  /// what the rest has.
  bool IsGame() const;
  /// Wherever they go.
  void EachFile(const std::function<void(const SourceFile&)>& step) const;

  std::string Folder;  // that of people's own files
  SourceGroup BuiltIn;
  std::vector<SourceFile> Shipped;
  std::vector<SourceGroup> PackBundles;
  std::vector<SourceFile> PackFiles;
  std::vector<std::string> Problems;

 private:
  void Add(const std::filesystem::path& from, std::string path);
  void AddBuiltIn(SourceFile file);
  /// Lists of sprites, which lie beside their pictures.
  static void FindAtlases(SourceGroup& group);
  void FindClashes(const std::vector<SourceFile>& files, std::string (*nameOf)(const std::filesystem::path& path));
};

}  // namespace content
