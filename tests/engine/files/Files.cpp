#include "engine/files/Files.h"

#include "engine/files/Scratch.h"
#include "engine/files/SmallDisk.h"

namespace {

using FilesTest = Scratch;
using Names = std::vector<std::string>;

std::string ReadAll(FileStream& stream) {
  std::string text(100, ' ');
  text.resize(stream.Read({reinterpret_cast<uint8_t*>(text.data()), text.size()}));
  return text;
}

TEST_F(FilesTest, OpenFileKeepsOldContentWhenReplaced) {
  std::string path = Folder + "/new/folder/sounds.pck";
  ASSERT_TRUE(Files::WriteText(path, "old sounds"));
  auto reader = FileStream::Open(path, FileStream::Mode::Read);
  ASSERT_TRUE(Files::WriteText(path, "new"));
  EXPECT_EQ(ReadAll(*reader), "old sounds");
  ASSERT_TRUE(Files::WriteText(path + "2", "copied"));
  reader = FileStream::Open(path, FileStream::Mode::Read);
  ASSERT_TRUE(Files::Copy(path + "2", path));
  EXPECT_EQ(ReadAll(*reader), "new");
  EXPECT_EQ(Files::ReadText(path), "copied");
  EXPECT_EQ(Files::List(Folder + "/new/folder"), (Names{"sounds.pck", "sounds.pck2"}));  // no temporary files are left
}

TEST_F(FilesTest, PackageFilesAreReadOnly) {
  WriteToPackage("assets/LocalBundles/home", "bundle");
  std::string inner = Paths::PackageFolder() + "!assets/LocalBundles/home";
  EXPECT_EQ(Files::ReadText(inner), "bundle");
  EXPECT_TRUE(Files::FileExists(inner));

  for (const std::string& path :
       {inner, Paths::PackageAssetsFolder() + "/LocalBundles/home", Folder + "/data/../package/new"}) {
    EXPECT_FALSE(Files::WriteText(path, "x")) << path;
    EXPECT_FALSE(Files::Append(path, Bytes{1})) << path;
    EXPECT_FALSE(Files::Delete(path)) << path;
    EXPECT_FALSE(Files::Move(path, Folder + "/data/taken")) << path;
  }
  EXPECT_FALSE(Files::DeleteFolder(Paths::PackageFolder()));
  EXPECT_EQ(Files::ReadText(inner), "bundle");
}

TEST_F(FilesTest, ListsAndDeletesByPatternInOneFolderOnly) {
  for (const char* name : {"User2.bin", "User1.bin", "User1.bin.old", "Shop.bin", "below/User3.bin"})
    ASSERT_TRUE(Files::WriteText(Folder + "/data/" + name, "x"));
  EXPECT_EQ(Files::List(Folder + "/data", "User*.bin"), (Names{"User1.bin", "User2.bin"}));
  EXPECT_TRUE(Files::DeleteMatching(Folder + "/data", "User*.bin"));
  EXPECT_EQ(Files::List(Folder + "/data"), (Names{"Shop.bin", "User1.bin.old"}));
  EXPECT_EQ(Files::ListFolders(Folder + "/data"), Names{"below"});
  EXPECT_TRUE(Files::FileExists(Folder + "/data/below/User3.bin"));
  EXPECT_TRUE(Files::List(Folder + "/nowhere").empty());
}

TEST_F(FilesTest, PartlyWrittenFileCanBeContinued) {
  std::string path = Folder + "/data/download";
  ASSERT_TRUE(Files::WriteText(path, "0123456789"));
  {
    auto stream = FileStream::Open(path, FileStream::Mode::Write);
    ASSERT_TRUE(stream->SetLength(6) && stream->Seek(4));
    ASSERT_TRUE(stream->Write(Bytes{'a', 'b', 'c'}));
    EXPECT_EQ(stream->Position(), 7);
  }
  ASSERT_TRUE(Files::Append(path, Bytes{'!'}));
  EXPECT_EQ(Files::ReadText(path), "0123abc!");
}

TEST_F(FilesTest, ReservedDiskSpaceIsKeptForSaves) {
  const SmallDisk disk(Folder + "/data", 3 << 19);
  if (!disk.IsThere()) GTEST_SKIP() << "needs the right to mount a disk";
  const std::string path = Folder + "/data/download";
  EXPECT_TRUE(Files::Write(path, Bytes(1 << 18)));
  EXPECT_FALSE(Files::Append(path, Bytes(1 << 19)));
  EXPECT_EQ(Files::Size(path), 1 << 18) << "a failed write has changed the file";
  EXPECT_TRUE(Files::WriteText(path + ".txt", std::string(1 << 19, ' ')));
}

TEST_F(FilesTest, MovesOverAnExistingFile) {
  ASSERT_TRUE(Files::WriteText(Folder + "/data/a", "\xEF\xBB\xBFnew") && Files::WriteText(Folder + "/data/b", "old"));
  EXPECT_TRUE(Files::Move(Folder + "/data/a", Folder + "/data/b"));
  EXPECT_EQ(Files::ReadText(Folder + "/data/b"), "new");
  EXPECT_EQ(Files::ReadText(Folder + "/data/a"), std::nullopt);
  EXPECT_FALSE(Files::Move(Folder + "/data/a", Folder + "/data/b"));
}

}  // namespace
