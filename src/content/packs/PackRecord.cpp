#include "content/packs/PackRecord.h"

#include "engine/files/Files.h"

std::optional<XmlDocument> PackRecord::Parse(const std::string& text) {
  try {
    XmlDocument document(text);
    if (document.Root().Name() == "root") return document;
  } catch (const XmlError& error) {
    Log::Warning("A list of packs cannot be read: {}", error.what());
  }
  return {};
}

void PackRecord::Load(const std::string& path, const std::function<void(XmlNode)>& readPack) {
  const std::optional<std::string> text = Files::ReadText(path);
  if (auto document = text ? Parse(*text) : std::nullopt)
    for (XmlNode pack : document->Root().ChildElements("Pack")) readPack(pack);
}

void PackRecord::Save(const std::string& path, const std::function<void(XmlNode)>& fillRoot) {
  XmlDocument document;
  fillRoot(document.DocumentNode().Add("root"));
  Files::WriteTextAndSync(path, document.Write());
}
