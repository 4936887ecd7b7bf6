/*
 * Pins down the exact text that numbers, patterns and Unicode strings produce, and which texts are
 * accepted as numbers. Parsing returns an empty result on failure, and formatting returns its
 * pattern unchanged, so neither throws in these cases. Strings are UTF-8 throughout, although one
 * group of functions measures them in UTF-16 units. The tests for logging and allocation run on
 * the engine fixture, the others need no engine.
 */
#include "engine/files/text/Text.h"

#include "engine/Engine.h"

namespace {

TEST(Text, NumbersTakeTheirShortestPlainForm) {
  // The digits are the fewest that still parse back to the same float. Exponents start at 1E+15
  // and at 1E-05; between these, zeros fill the places, as in 123456780000000. Negative zero keeps
  // its sign.
  std::pair<float, const char*> floats[] = {{3, "3"},
                                            {0.1f, "0.1"},
                                            {100000, "100000"},
                                            {-16777216, "-16777216"},
                                            {0.0001f, "0.0001"},
                                            {0.00001f, "1E-05"},
                                            {1.401298e-45f, "1E-45"},
                                            {1.2345678e14f, "123456780000000"},
                                            {1e15f, "1E+15"},
                                            {-0.0f, "-0"}};
  for (auto [value, text] : floats) {
    EXPECT_EQ(ToText(value), text);
    EXPECT_EQ(TryParse<float>(text), value);
  }
  std::pair<double, const char*> doubles[] = {
      {0.1, "0.1"}, {1.0 / 3, "0.3333333333333333"}, {999999999999999, "999999999999999"}, {1.5e300, "1.5E+300"}};
  for (auto [value, text] : doubles) {
    EXPECT_EQ(ToText(value), text);
    EXPECT_EQ(TryParse<double>(text), value);
  }
  // NaN is not equal to itself, so it can't go in the table above.
  EXPECT_TRUE(std::isnan(*TryParse<float>(ToText(std::numeric_limits<float>::quiet_NaN()))));
}

TEST(Text, FormatsByPattern) {
  EXPECT_EQ(Format("{0}_{1}__{0}", "a", 7), "a_7__a");
  // D gives the minimum number of digits. The sign is not counted, so -4 becomes -04, and longer
  // numbers are not cut.
  EXPECT_EQ(Format("{0:D2}:{1:d2} {2:D2} {3:D3}", 5, 123, -4, uint64_t{7}), "05:123 -04 007");
  // Doubled braces stand for single ones, so the outer pair remains around the first argument.
  EXPECT_EQ(Format("{{{0}}} {1} {2}", true, 0.1f, 'x'), "{True} 0.1 x");
  // Halves are rounded away from zero, judged by the decimal digits: 0.145 is stored slightly
  // below its half, yet gives 0.15. A carry may add a digit, as in 9.999 to 10.00. A negative
  // value that rounds to zero loses its sign.
  std::tuple<const char*, double, const char*> fractions[] = {{"{0:F}", 3, "3.00"},
                                                              {"{0:f}%", 0.125, "0.13%"},
                                                              {"{0:F2}", 0.145, "0.15"},
                                                              {"{0:0.00}", 9.999, "10.00"},
                                                              {"{0:00.0}", -1.25, "-01.3"},
                                                              {"{0:0.000}", 1e-9, "0.000"},
                                                              {"{0:F1}", 0.05, "0.1"},
                                                              {"{0:F1}", -0.04, "0.0"},
                                                              {"{0:00}", 0.5, "01"},
                                                              {"{0:F0}", 99.5, "100"},
                                                              {"{0:F2}", 1e20, "100000000000000000000.00"}};
  for (auto [pattern, value, text] : fractions) EXPECT_EQ(Format(pattern, value), text) << pattern << " of " << value;
}

using Formatting = EngineTest;

TEST_F(Formatting, FormattingShortTextAllocatesNothing) {
  // The result, "12:05", is short enough for the string's internal buffer, so any allocation would
  // come from the formatting itself.
  EXPECT_EQ(Allocations([] { Format("{0:D2}:{1:D2}", 12, 5); }), 0);
}

TEST_F(Formatting, InvalidPatternIsReturnedUnchangedWithWarning) {
  // These include unbalanced braces, an index with no argument, unknown formats and widths that
  // are too large, one of them beyond the range of a 32-bit integer.
  for (const char* pattern : {"{", "}", "{0", "0}", "{}", "{1}", "{-1}", "{x}", "{0:Q}", "{0:D200}", "{0:.}",
                              "{0:0.0.0}", "{0:D2000000000000}", "{ 0}", "{0:0.}"}) {
    EXPECT_EQ(Format(pattern, 1), pattern);
    EXPECT_TRUE(TakeLogged(pattern));
  }
  // D accepts only integers, so the same pattern fails for a float.
  EXPECT_EQ(Format("{0:D2}", 1.5f), "{0:D2}");
  EXPECT_TRUE(TakeLogged("{0:D2}"));
}

TEST(Text, NumbersAreParsedOnlyIfWholeTextFits) {
  EXPECT_EQ(TryParse<int>(" 42\t"), 42);
  EXPECT_EQ(TryParse<int>("+7"), 7);
  EXPECT_EQ(TryParse<int>("-2147483648"), INT_MIN);
  // 2147483648 is one above the int maximum. Spaces are allowed around a number but not within it.
  for (const char* text : {"", " ", "12.5", "2147483648", "1 2", "0x10", "+-1", "--1", "1,000"})
    EXPECT_FALSE(TryParse<int>(text)) << text;
  EXPECT_EQ(TryParse<uint64_t>("18446744073709551615"), UINT64_MAX);
  EXPECT_FALSE(TryParse<uint64_t>("-1"));
  EXPECT_EQ(TryParse<float>(" +1.5e3 "), 1500);
  EXPECT_EQ(TryParse<float>(".5"), 0.5f);
  for (const char* text : {"", "1e50", "1,5", "inf", "nan", "0x1p3", "1.5f", "e5"})
    EXPECT_FALSE(TryParse<float>(text)) << text;

  // Eight hex digits fill all 32 bits, so FFFFFFFF gives -1 and not an overflow. A ninth digit is
  // refused, as is a sign.
  std::pair<const char*, std::optional<int>> hex[] = {{"ff", 255}, {"0x1a", 26},      {"FFFFFFFF", -1}, {"g1", {}},
                                                      {"-1", {}},  {"100000000", {}}, {"", {}}};
  for (auto [text, value] : hex) EXPECT_EQ(TryParseHex(text), value) << text;
  std::pair<const char*, std::optional<bool>> bools[] = {{" TRUE ", true}, {"false", false}, {"1", {}}, {"yes", {}}};
  for (auto [text, value] : bools) EXPECT_EQ(TryParse<bool>(text), value) << text;
}

TEST(Text, SplitsAndReplaces) {
  // There is always one piece more than there are separators, so empty pieces are kept and an
  // empty text gives one empty piece. This lets Join restore the text.
  EXPECT_EQ(Split("1,,3,", ','), (std::vector<std::string>{"1", "", "3", ""}));
  EXPECT_EQ(Split("", ','), std::vector<std::string>{""});
  EXPECT_EQ(Join(Split("a,,b", ','), "--"), "a----b");
  // Inserted text is not searched again, or replacing X with XX would never end.
  EXPECT_EQ(Replace("aXXbX", "X", "XX"), "aXXXXbXX");
}

// Bytes that are not valid UTF-8 become U+FFFD. Stored data is encrypted with keys that were converted to text like
// this, so a different number of U+FFFD would make the data unreadable.
TEST(Text, InvalidUtf8BytesBecomeReplacementCharacters) {
  const std::string mark = "\xEF\xBF\xBD";
  // Bytes that begin a valid character but break off share one mark; a byte that fits nowhere gets
  // its own. So E1 80, E2, F0 91 92 and F1 BF give four marks for eight bytes, while the surrogate
  // ED A0 80 gives three.
  std::pair<std::string, std::string> cases[] = {
      {"a\xC3\xA9\xF0\x9F\x98\x80", "a\xC3\xA9\xF0\x9F\x98\x80"},
      {"\xF0\x9F\x98", mark},  // a truncated character
      {"\xF0\x9F\x98z", mark + "z"},
      {"\xE1\x80\xE2\xF0\x91\x92\xF1\xBF", mark + mark + mark + mark},
      {"\xC0\xAF", mark + mark},                        // an overlong encoding
      {"\xED\xA0\x80", mark + mark + mark},             // a surrogate
      {"\xF4\x90\x80\x80", mark + mark + mark + mark},  // beyond U+10FFFF, the last character
      {"\x80"
       "a\xFF",
       mark + "a" + mark}};
  for (auto& [bytes, text] : cases) EXPECT_EQ(CleanUtf8(bytes), text);
}

TEST(Text, TextIsCountedAndCutInUtf16Units) {
  std::string text = "a\xC3\xA9\xF0\x9F\x98\x80z";  // 1 + 1 + 2 + 1 UTF-16 units
  EXPECT_EQ(Utf16Length(text), 5);
  // The third unit would be half of a surrogate pair, so the whole character is left out and the
  // result has only 2 units.
  EXPECT_EQ(TruncateToUtf16Length(text, 3), "a\xC3\xA9");
  EXPECT_EQ(TruncateToUtf16Length(text, 4), "a\xC3\xA9\xF0\x9F\x98\x80");
  EXPECT_EQ(TruncateToUtf16Length(text, 50), text);
  EXPECT_EQ(TruncateToUtf16Length(text, 0), "");
}

TEST(Text, CaseConversionIgnoresDeviceLanguage) {
  EXPECT_EQ(ToLower("ISTANBUL \xC3\x89\xC3\x9F"), "istanbul \xC3\xA9\xC3\x9F");
  EXPECT_EQ(ToUpper("i\xC3\xA9"), "I\xC3\x89");
  EXPECT_TRUE(EqualsIgnoreCase("\xC3\x89TAGE", "\xC3\xA9tage"));
  EXPECT_FALSE(EqualsIgnoreCase("ab", "abc"));
  std::vector<std::string> names = {"b1", "A2", "10", "_x", "a1", "B"};
  // Case is ignored and an underscore comes before digits, unlike in ASCII order. A name that
  // begins another comes first, so B precedes b1.
  std::sort(names.begin(), names.end(), [](auto& a, auto& b) { return CompareNames(a, b) < 0; });
  EXPECT_EQ(names, (std::vector<std::string>{"_x", "10", "a1", "A2", "B", "b1"}));
}

}  // namespace
