#include "config/StringConverter.h"

namespace {

using C = StringConverter;

TEST(StringConverterTest, UnparsableTextReturnsDefault) {
  EXPECT_EQ(C::StringToInt(" 42 ", 7), 42);
  EXPECT_EQ(C::StringToInt("-2147483648", 7), INT_MIN);
  for (const char* text : {"", "4.2", "2147483648", "four", "4 2"}) EXPECT_EQ(C::StringToInt(text, 7), 7) << text;

  EXPECT_EQ(C::StringToHexInt("ff", 7), 255);
  EXPECT_EQ(C::StringToHexInt("0x1A", 7), 26);
  EXPECT_EQ(C::StringToHexInt("FFFFFFFF", 7), -1);
  for (const char* text : {"", "g1", "-1", "100000000"}) EXPECT_EQ(C::StringToHexInt(text, 7), 7) << text;

  EXPECT_EQ(C::StringToULong("18446744073709551615", 7), UINT64_MAX);
  EXPECT_EQ(C::StringToULong("-1", 7), 7u);
  EXPECT_EQ(C::StringToFloat("-1.5e2", 7), -150);
  EXPECT_EQ(C::StringToFloat("1,5", 7), 7);
  EXPECT_TRUE(C::StringToBool(" TRUE", false));
  for (const char* text : {"", "yes", "0"}) EXPECT_TRUE(C::StringToBool(text, true)) << text;
}

TEST(StringConverterTest, ParsedColourIgnoresAlpha) {
  EXPECT_EQ(C::StringToColor(" 0XFF8000", {}), (Colour{1, 128 / 255.0f, 0, 1}));
  EXPECT_EQ(C::StringToColor("40ff8000", {}), (Colour{1, 128 / 255.0f, 0, 1}));
  EXPECT_EQ(C::StringToColor("zz", {0, 0, 1, 0.5f}), (Colour{0, 0, 1, 0.5f}));
}

TEST(StringConverterTest, InvalidListItemsBecomeDefault) {
  EXPECT_EQ(C::StringToIntArray("1,,3", ',', 9), (std::vector<int>{1, 9, 3}));
  EXPECT_EQ(C::StringToIntArray("", ',', 9), std::vector<int>());
  EXPECT_EQ(C::StringToHexIntArray("a|b", '|', 0), (std::vector<int>{10, 11}));
  EXPECT_EQ(C::StringToBoolArray("true,x", ',', true), (std::vector<bool>{true, true}));
  EXPECT_EQ(C::StringToFloatArray("0.5,", ',', 2), (std::vector<float>{0.5f, 2}));
  EXPECT_EQ(C::StringToStringArray("a, b,", ','), (std::vector<std::string>{"a", " b", ""}));
}

}  // namespace
