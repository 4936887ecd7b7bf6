#pragma once
#include "content/GameAssetManager.h"
#include "engine/Engine.h"

/// Builds small content of its own, and hands over updates and packs as the phone would have fetched them.
class AssetsTest : public EngineTest {
 protected:
  void SetUp() override;
  void TearDown() override;

  void Write(const std::string& path, std::string_view text) const;
  /// What becomes an update of the package.
  void WriteNewer(const std::string& path, std::string_view text) const;
  /// The sprites stand side by side in one picture, a pixel each.
  void WriteAtlas(const std::string& path, const std::vector<std::string>& sprites,
                  const std::string& into = "/assets/") const;
  /// Everything written so far becomes the package and what the server offers.
  void Install() const;
  /// The folder of the update.
  std::string FetchUpdate() const;
  void FetchBundle(const std::string& name) const;
  static HotUpdatePatchData Row(std::string resource, std::string bundle, std::vector<std::string> needs = {});

  /// Puts a script's function in the place of an operation, for this test.
  void Override(const std::string& operation, const std::string& function);
  /// This edition is made for one of two platforms; the other one asks whether a file is there.
  void BeOnTheOtherPhone() { Override("DeviceUtility.IsAndroid", "function() return false end"); }

  GameAssetManager& Assets() const { return *GameAssetManager::Instance(); }

  std::string updateKey;  // signs the list of updates
};
