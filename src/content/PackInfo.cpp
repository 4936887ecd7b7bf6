#include "content/PackInfo.h"

#include "content/SafeName.h"
#include "engine/core/Sort.h"
#include "framework/XmlUtility.h"
#include "framework/ciphers/DigestUtility.h"

void PackInfo::AddBundle(Shared<AssetBundleInfo> bundle) {
  std::erase_if(BundleInfoList, [&](const auto& other) { return other->Name == bundle->Name; });
  BundleInfoList.push_back(bundle);
  BundleInfoDict.Set(bundle->Name, bundle);
}

bool PackInfo::Holds(const AssetBundleInfo& bundle) const {
  const Shared<AssetBundleInfo> own = BundleInfoDict.Get(bundle.Name);
  return own && own->Md5 == bundle.Md5;
}

void PackInfo::ClearBundleList() {
  BundleInfoList.clear();
  BundleInfoDict.Clear();
}

void PackInfo::LoadInfo(XmlNode node) {
  Name = XmlUtility::GetStringAttribute(node, "Name", "");
  Md5 = XmlUtility::GetStringAttribute(node, "Md5", "");
  Size = TryParse<int64_t>(node.Attribute("Size")).value_or(0);
  IsDownloaded = XmlUtility::GetBoolAttribute(node, "Whole", false);
  ClearBundleList();
  for (XmlNode child : node.ChildElements("Bundle")) {
    auto bundle = std::make_shared<AssetBundleInfo>();
    bundle->LoadInfo(child);
    if (SafeName::StaysInFolder(bundle->Name, "the pack " + Name)) AddBundle(std::move(bundle));
  }
}

void PackInfo::SaveInfo(XmlNode element) {
  GeneratePackMd5Digest();
  CalcPackTotalSize();
  element.SetAttribute("Name", Name);
  element.SetAttribute("Md5", Md5);
  element.SetAttribute("Size", ToText(Size));
  if (IsDownloaded) element.SetAttribute("Whole", ToText(IsDownloaded));
  for (const auto& bundle : BundleInfoList) bundle->SaveInfo(element.Add("Bundle"));
}

void PackInfo::GeneratePackMd5Digest() {
  SortStable(BundleInfoList, [](const auto& a, const auto& b) { return CompareNames(a->Name, b->Name) < 0; });
  Bytes digests;
  for (const auto& bundle : BundleInfoList) digests.insert(digests.end(), bundle->Md5.begin(), bundle->Md5.end());
  Md5 = DigestUtility::MD5(digests);
}

void PackInfo::CalcPackTotalSize() {
  Size = 0;
  for (const auto& bundle : BundleInfoList) Size += bundle->Size;
}
