#pragma once
#include "engine/files/text/Xml.h"

/// Reads and writes the XML format of three lists: all packs, the installed packs, and the files from SilentDownloader.
/// Each is a "root" element with "Pack" elements.
struct PackRecord {
  /// Returns nullopt if the text has another format.
  static std::optional<XmlDocument> Parse(const std::string& text);
  /// Calls readPack for each entry. Does nothing if the file is missing or damaged.
  static void Load(const std::string& path, const std::function<void(XmlNode)>& readPack);
  /// Replaces the file atomically. If the game is killed or the device turns off, the file contains either the old
  /// record or the new one.
  static void Save(const std::string& path, const std::function<void(XmlNode)>& fillRoot);
};
