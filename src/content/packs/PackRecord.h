#pragma once
#include "engine/files/text/Xml.h"

/// The form that the list of packs and the device's two records share: "Pack" elements below "root".
struct PackRecord {
  /// None for a text that is no such document.
  static std::optional<XmlDocument> Parse(const std::string& text);
  /// A file that is missing or damaged has no entries.
  static void Load(const std::string& path, const std::function<void(XmlNode)>& readPack);
  /// In one step: whenever the program is killed or the device goes off, the file is the old record or the new one.
  static void Save(const std::string& path, const std::function<void(XmlNode)>& fillRoot);
};
