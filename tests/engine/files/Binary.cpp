#include "engine/files/Binary.h"

#include <gtest/gtest.h>

namespace {

enum class Fruit : uint8_t { Apple, Cherry };

TEST(Binary, BinaryFormatIsStable) {
  BinaryWriter writer;
  writer.Write(-2);
  writer.Write(true);
  writer.Write(Fruit::Cherry);
  writer.Write(1.5f);
  writer.WriteText("é");
  EXPECT_EQ(writer.Data(), (Bytes{0xfe, 0xff, 0xff, 0xff, 1, 1, 0, 0, 0xc0, 0x3f, 2, 0xc3, 0xa9}));

  BinaryReader reader(writer.Data());
  EXPECT_EQ(reader.Read<int>(), -2);
  EXPECT_EQ(reader.Read<bool>(), true);
  EXPECT_EQ(reader.Read<Fruit>(), Fruit::Cherry);
  EXPECT_EQ(reader.Read<float>(), 1.5f);
  EXPECT_EQ(reader.ReadText(), "é");
  EXPECT_EQ(reader.BytesLeft(), 0u);
}

TEST(Binary, ReadsLongTexts) {
  for (size_t length : {127, 128, 16383, 16384, 3000000}) {
    BinaryWriter writer;
    writer.WriteText(std::string(length, 'a'));
    EXPECT_EQ(BinaryReader(writer.Data()).ReadText().size(), length);
  }
}

TEST(Binary, NeverReadsPastTheEnd) {
  BinaryWriter writer;
  writer.Write(int64_t{7});
  writer.WriteText("text");
  for (size_t length = 0; length < writer.Data().size(); ++length) {
    // A copy of exactly this length, so that the sanitizer notices reads past its end.
    Bytes cut(writer.Data().begin(), writer.Data().begin() + length);
    BinaryReader reader(cut);
    EXPECT_THROW((reader.Read<int64_t>(), reader.ReadText()), BinaryError) << length;
  }
  Bytes endless(6, 0xff);
  EXPECT_THROW(BinaryReader(endless).ReadText(), BinaryError);
  EXPECT_THROW(BinaryReader(endless).Seek(7), BinaryError);
}

}  // namespace
