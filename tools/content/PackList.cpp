#include "tools/content/PackList.h"

#include "engine/files/Digests.h"
#include "engine/files/text/Xml.h"

namespace content {

void PackList::Add(const std::string& pack, PackedFile file) {
  if (file.Sound) AddResource("pck_" + file.Name, file.Name, pack, "", {}, true);
  Packs[pack].push_back(std::move(file));
}

void PackList::AddResources(const SourceGroup& bundle, const std::vector<std::string>& needs) {
  std::string last;
  for (const SourceFile& file : bundle.Files) {
    std::string path = file.Resource();
    if (path != std::exchange(last, path)) AddResource(path, bundle.Name, bundle.Pack, file.Path, needs, false);
  }
}

void PackList::AddResource(const std::string& path, const std::string& file, const std::string& pack,
                           const std::string& inside, const std::vector<std::string>& needs, bool sound) {
  Json row(Json::Members{{"ResourcePath", path}, {"AbPath", file}, {"PackName", pack}});
  row.Set("AbDependence", ToJson(needs)).Set("AssetPath", inside).Set("IsWwiseAudio", sound);
  Resources.Add(std::move(row));
}

std::string PackList::PacksXml() const {
  XmlDocument document;
  XmlNode root = document.DocumentNode().Add("root");
  root.Add("Enabled_v2").SetAttribute("value", "True");
  for (auto [name, files] : Packs) {
    XmlNode pack = root.Add("Pack");
    std::string digests;
    int64_t size = 0;
    for (const PackedFile& file : files) {
      XmlNode bundle = pack.Add("Bundle");
      bundle.SetAttribute("Name", file.Name);
      bundle.SetAttribute("Md5", file.Md5);
      bundle.SetAttribute("Size", std::to_string(file.Size));
      bundle.SetAttribute("IsWwise", file.Sound ? "True" : "False");
      digests += file.Md5, size += file.Size;
    }
    pack.SetAttribute("Name", name);
    pack.SetAttribute("Md5", Digests::Hex(Digests::Md5(Bytes(digests.begin(), digests.end()))));
    pack.SetAttribute("Size", std::to_string(size));
  }
  return document.Write();
}

std::string PackList::ResourcesJson() const { return Json(Json::Members{{"DataArray", Resources}}).Write(); }

}  // namespace content
