#include "content/AssetBundleInfo.h"

#include "framework/XmlUtility.h"

void AssetBundleInfo::LoadInfo(XmlNode node) {
  Name = XmlUtility::GetStringAttribute(node, "Name", "");
  Md5 = XmlUtility::GetStringAttribute(node, "Md5", "");
  Size = TryParse<int64_t>(node.Attribute("Size")).value_or(0);
  IsWwise = XmlUtility::GetBoolAttribute(node, "IsWwise", false);
  IsDirty = false;
  IsDamaged = XmlUtility::GetBoolAttribute(node, "Damaged", false);
}

void AssetBundleInfo::SaveInfo(XmlNode element) const {
  element.SetAttribute("Name", Name);
  element.SetAttribute("Md5", Md5);
  element.SetAttribute("Size", ToText(Size));
  element.SetAttribute("IsWwise", ToText(IsWwise));
  if (IsDamaged) element.SetAttribute("Damaged", ToText(IsDamaged));
}
