#include "content/Assets.h"

#include <filesystem>

#include "content/SplitPackManager.h"
#include "content/Updates.h"
#include "engine/draw/pictures/Picture.h"
#include "engine/files/Files.h"
#include "engine/files/Paths.h"
#include "engine/files/Zip.h"
#include "engine/files/text/Json.h"
#include "engine/script/Scripts.h"
#include "tools/content/Builder.h"

void AssetsTest::SetUp() {
  EngineTest::SetUp();
  Write("build.json", R"({ "version": "1.0.0", "scenes": [] })");
}

void AssetsTest::TearDown() {
  EngineTest::TearDown();
  Bundle::UnloadAllBundles();
}

void AssetsTest::Write(const std::string& path, std::string_view text) const {
  ASSERT_TRUE(Files::WriteText(folder + "/assets/" + path, text));
}

void AssetsTest::WriteNewer(const std::string& path, std::string_view text) const {
  ASSERT_TRUE(Files::WriteText(folder + "/newer/" + path, text));
}

void AssetsTest::WriteAtlas(const std::string& path, const std::vector<std::string>& sprites,
                            const std::string& into) const {
  Picture picture{static_cast<int>(sprites.size()), 1, Bytes(sprites.size() * 4, 255)};
  Json list = Json::Items();
  for (size_t at = 0; at < sprites.size(); ++at)
    list.Add(Json().Set("name", sprites[at]).Set("rect", Json::Items{at, 0, 1, 1}));
  ASSERT_TRUE(Files::Write(folder + into + path + ".png", EncodePng(picture)));
  ASSERT_TRUE(Files::WriteText(folder + into + path + ".json", Json().Set("sprites", list).Write()));
}

void AssetsTest::Install() const {
  const std::string assets = folder + "/assets", newer = folder + "/newer", released = folder + "/released";
  content::Builder::Build({assets}, folder + "/out", {content::Purpose::Rehearsal, released, updateKey});
  if (Files::FolderExists(newer)) {
    constexpr auto Over = std::filesystem::copy_options::recursive | std::filesystem::copy_options::overwrite_existing;
    std::filesystem::copy(newer, assets, Over);
    content::Builder::Build({assets}, folder + "/out", {content::Purpose::Update, released, updateKey});
  }
  Paths::Set(folder + "/data", folder + "/out/package");
  Resources::Start();
}

std::string AssetsTest::InstallBuiltUpdate() const {
  const GameVersion version(1, 0, 1);
  ZipReader(folder + "/out/server/Hotfix/Release/Android/1.0.1.zip")
      .Unpack(InstalledPatches::UnpackedPatchFolder(version));
  InstallUpdate(version, {1, 0, 0});
  return version.GetPatchFolder();
}

void AssetsTest::InstallBundle(const std::string& name) const {
  std::string offered = folder + "/out/server/Packs/Release/Android/1.0.0";
  std::vector<std::string> found = Files::List(offered, name + "_*.ab");
  ASSERT_EQ(found.size(), 1u) << name;
  ASSERT_TRUE(Files::Copy(offered + "/" + found[0], SplitPackManager::Constant::LOCAL_PACK_ROOT() + "/" + name));
}

HotUpdatePatchData AssetsTest::Row(std::string resource, std::string bundle, std::vector<std::string> needs) {
  HotUpdatePatchData row;
  row.ResourcePath = std::move(resource);
  row.AssetBundleName = std::move(bundle);
  row.DependendABName = std::move(needs);
  return row;
}

void AssetsTest::Override(const std::string& operation, const std::string& function) {
  RunScript("Override('" + operation + "', " + function + ")", "replace");
}
