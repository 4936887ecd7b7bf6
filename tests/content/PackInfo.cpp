#include "content/PackInfo.h"

#include "content/SplitPackManager.h"
#include "engine/Engine.h"

namespace {

class PackInfoTest : public EngineTest {};

Shared<AssetBundleInfo> Bundle(const std::string& name, const std::string& md5, int64_t size, bool isWwise = false) {
  auto bundle = std::make_shared<AssetBundleInfo>();
  bundle->Name = name, bundle->Md5 = md5, bundle->Size = size, bundle->IsWwise = isWwise;
  return bundle;
}

std::string Names(const PackInfo& pack) {
  std::string names;
  for (const auto& bundle : pack.BundleInfoList) names += bundle->Name + " ";
  return names;
}

TEST_F(PackInfoTest, PackInfoIsSavedSortedWithDigestAndSize) {
  PackInfo pack;
  pack.Name = "Chapter2";
  pack.AddBundle(Bundle("garden", "00", 1));
  pack.AddBundle(Bundle("Kitchen", "m2", 1'500'000'000, true));
  pack.AddBundle(Bundle("garden", "m1", 2'000'000'000));
  EXPECT_EQ(Names(pack), "Kitchen garden ");
  EXPECT_EQ(pack.BundleInfoDict.Get("garden"), pack.BundleInfoList[1]);
  XmlDocument document;
  pack.SaveInfo(document.DocumentNode().Add("Pack"));
  EXPECT_EQ(pack.Md5, SplitPackManager::GenerateMd5FromBytes({'m', '1', 'm', '2'}));
  EXPECT_EQ(pack.Size, 3'500'000'000);

  PackInfo read;
  read.LoadInfo(XmlDocument(document.Write()).Root());
  EXPECT_EQ(read.Name, "Chapter2");
  EXPECT_EQ(read.Md5, pack.Md5);
  EXPECT_EQ(read.Size, pack.Size);
  ASSERT_EQ(Names(read), "garden Kitchen ");
  EXPECT_EQ(read.BundleInfoList[0]->Size, 2'000'000'000);
  EXPECT_FALSE(read.BundleInfoList[0]->IsWwise);
  EXPECT_TRUE(read.BundleInfoList[1]->IsWwise);
}

TEST_F(PackInfoTest, InvalidPackXmlEntriesAreSkipped) {
  XmlDocument document(R"(<Pack Name="Story" Size="many">
    <Bundle Name="a" Size="7" IsWwise=" TRUE "/> <Bundle Name="../b"/> <Bundle Name="/etc/c"/> <Other Name="d"/>
    <Bundle Name="e/e" IsWwise="yes"/> <Bundle Name="a" Size="9000000000"/>
  </Pack>)");
  PackInfo pack;
  pack.AddBundle(Bundle("old", "", 1));
  pack.LoadInfo(document.Root());
  EXPECT_EQ(pack.Size, 0);
  EXPECT_EQ(Names(pack), "e/e a ");
  EXPECT_EQ(pack.BundleInfoDict.Count(), 2);
  EXPECT_FALSE(pack.BundleInfoList[0]->IsWwise);
  EXPECT_EQ(pack.BundleInfoDict.Get("a")->Size, 9'000'000'000);
  EXPECT_TRUE(TakeLogged("../b"));
  EXPECT_TRUE(TakeLogged("/etc/c"));
}

}  // namespace
