#include "content/HotUpdateTool.h"

#include "engine/Engine.h"
#include "engine/files/Files.h"

namespace {

class HotUpdateToolTest : public EngineTest {
 protected:
  std::vector<HotUpdateVersionPatchData> Read(const std::string& manifest) {
    EXPECT_TRUE(Files::WriteText(folder + "/1.0.1/manifest", manifest));
    return HotUpdateTool::BuildPatchList(folder + "/1.0.1");
  }
};

TEST_F(HotUpdateToolTest, ManifestListsReplacedAssets) {
  auto patches = Read("Res,AB,Dep\nresource,bundle,needs\nUI/Icon,pictures,posts|books\nabout,texts,\n");
  ASSERT_EQ(patches.size(), 2u);
  EXPECT_EQ(patches[0].HotUpdatePatchData.DependendABName, (std::vector<std::string>{"posts", "books"}));
  EXPECT_TRUE(patches[1].HotUpdatePatchData.DependendABName.empty());
  EXPECT_EQ(patches[1].ToString(), "[VersionPatchFolder:" + folder +
                                       "/1.0.1, HotUpdatePatchData:[ResourcePath:about, AssetBundleName:texts]]");
  EXPECT_TRUE(Read("").empty());
  EXPECT_TRUE(HotUpdateTool::BuildPatchList(folder + "/1.0.2").empty());
  EXPECT_TRUE(Read("Res,AB,Dep\nresource,bundle,needs\na,b,\nc,\"d").empty()) << "a truncated manifest was read";
  EXPECT_TRUE(TakeLogged("manifest cannot be read"));
}

TEST_F(HotUpdateToolTest, ManifestPathsOutsideUpdateFolderAreRefused) {
  auto patches = Read(
      "Res,AB,Dep\nresource,bundle,needs\n"
      "a,/etc/passwd,\nb,../1.0.0/b,\nc,inner/..!assets/c,\nd,d,e|../e\nf,..dots../f..,\n");
  ASSERT_EQ(patches.size(), 1u);
  EXPECT_EQ(patches[0].HotUpdatePatchData.ResourcePath, "f");
  for (const char* refused : {"/etc/passwd", "../1.0.0/b", "inner/..!assets/c", "../e"})
    EXPECT_TRUE(TakeLogged(refused)) << refused;
}

}  // namespace
