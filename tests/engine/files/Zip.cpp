#include "engine/files/Zip.h"

#include "engine/files/Scratch.h"

namespace {

using ZipTest = Scratch;

Bytes BytesOf(std::string_view text) { return {text.begin(), text.end()}; }

Bytes ArchiveOf(const std::vector<std::string>& names) {
  auto archive = std::make_shared<Bytes>();
  ZipWriter writer(archive);
  for (const std::string& name : names) writer.Add(name, BytesOf("text of " + name));
  writer.Finish();
  return *archive;
}

/// Returns the byte at this offset of the first entry's header in the central directory.
uint8_t& Listed(Bytes& archive, size_t offset) {
  const uint8_t sign[] = {'P', 'K', 1, 2};
  return *(std::search(archive.begin(), archive.end(), std::begin(sign), std::end(sign)) + offset);
}

TEST_F(ZipTest, EntriesAreWrittenInChunksAndReadBack) {
  std::string path = Folder + "/data/record.zip";
  Bytes noise(100000);
  for (size_t at = 0; at < noise.size(); ++at) noise[at] = static_cast<uint8_t>(at * at * 31 >> 7);
  ZipWriter writer(path, 9);
  writer.AddFolder("Sub");
  writer.BeginEntry("Sub/frames", 1700000000);
  for (size_t at = 0; at < noise.size(); at += 10000) writer.Write(std::span(noise).subspan(at, 10000));
  writer.Add("ü.txt", BytesOf(""));
  EXPECT_FALSE(Files::FileExists(path)) << "an incomplete archive was kept";
  writer.Finish();

  ZipReader reader(path);
  ASSERT_EQ(reader.Entries().size(), 3u);
  EXPECT_TRUE(reader.Entries()[0].Folder);
  EXPECT_EQ(reader.Entries()[1].Name, "Sub/frames");
  EXPECT_EQ(reader.Entries()[1].Size, 100000);
  EXPECT_EQ(reader.Entries()[1].Time, 1700000000);
  EXPECT_EQ(reader.Entries()[2].Name, "ü.txt");

  ASSERT_TRUE(Files::WriteText(path, "replaced while it is read"));
  Bytes back, chunk(2048);
  reader.Open(1);
  while (int count = reader.ReadChunk(chunk)) back.insert(back.end(), chunk.begin(), chunk.begin() + count);
  EXPECT_EQ(back, noise);
}

TEST_F(ZipTest, UnpackOverwritesFilesAndKeepsOthers) {
  ASSERT_TRUE(Files::WriteText(Folder + "/data/p/a/b.txt", "old") && Files::WriteText(Folder + "/data/p/mine", "kept"));
  ZipReader(ArchiveOf({"a/b.txt", "c\\d.txt"})).Unpack(Folder + "/data/p");
  EXPECT_EQ(Files::ReadText(Folder + "/data/p/a/b.txt"), "text of a/b.txt");
  EXPECT_EQ(Files::ReadText(Folder + "/data/p/c/d.txt"), "text of c\\d.txt");
  EXPECT_EQ(Files::ReadText(Folder + "/data/p/mine"), "kept");
}

TEST_F(ZipTest, NeverUnpacksOutsideTheFolder) {
  std::string target = Folder + "/data/patch";
  for (const std::string& name :
       {std::string("../x"), Folder + "/data/x", std::string("a/../../x"), std::string("..\\x")}) {
    EXPECT_THROW(ZipReader(ArchiveOf({"before", name})).Unpack(target), ZipError) << name;
    EXPECT_TRUE(Files::FileExists(target + "/before"));
    EXPECT_FALSE(Files::FileExists(Folder + "/data/x")) << name;
  }
}

TEST_F(ZipTest, SymbolicLinksAreUnpackedAsFiles) {
  Bytes archive = ArchiveOf({"link"});
  Listed(archive, 5) = 3;              // packed on Unix, so the attributes are a file mode
  Listed(archive, 41) = 0120777 >> 8;  // the mode of a symbolic link
  Listed(archive, 40) = 0120777 & 0xff;
  ZipReader(archive).Unpack(Folder + "/data");
  EXPECT_FALSE(std::filesystem::is_symlink(Folder + "/data/link"));
  EXPECT_EQ(Files::ReadText(Folder + "/data/link"), "text of link");
}

TEST_F(ZipTest, BrokenAndUnsupportedArchivesThrowDifferentErrors) {
  Bytes good = ArchiveOf({"a"});
  auto reads = [](Bytes archive) { ZipReader(std::move(archive)).Read(0); };
  EXPECT_NO_THROW(reads(good));

  Bytes method = good, ciphered = good;
  Listed(method, 10) = 97;
  Listed(ciphered, 8) |= 1;
  EXPECT_THROW(reads(method), ZipNotSupported);
  EXPECT_THROW(reads(ciphered), ZipNotSupported);

  Bytes content = good;
  content[35] ^= 0x55;
  for (const Bytes& broken : {content, Bytes(good.begin(), good.end() - 30), Bytes(), BytesOf("no archive")}) {
    try {
      reads(broken);
      ADD_FAILURE() << "read a broken archive";
    } catch (const ZipNotSupported& error) {
      ADD_FAILURE() << error.what();
    } catch (const ZipError&) {
    }
  }
}

}  // namespace
