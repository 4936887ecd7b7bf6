/*
 * Tests JSON in layers: parsing text to values, writing values as text, and converting both to and
 * from C++ types. Parsed values remember their line and column, which lets errors at any later
 * stage point into the source text. Records are filled field by field through type information,
 * and a derived reader can step in where a field doesn't fit.
 */
#include "engine/files/text/Json.h"

#include <gtest/gtest.h>

#include "engine/files/Records.h"
#include "engine/files/text/Date.h"

namespace {

TEST(Json, ParsedJsonKeepsOrderTypesAndPositions) {
  // Comments are accepted and skipped, but still count towards the positions checked below.
  Json json = Json::Parse(R"({ "z": 1, // first
  "a": [1.0, "q\"\\", -12 /* twelve */, true, {}],
  "n": null, "big": 18446744073709551615 })");
  ASSERT_EQ(json.AsObject().size(), 4u);
  EXPECT_EQ(json.AsObject()[0].first, "z");
  EXPECT_TRUE(json["z"].Is(Kind::Integer));
  // The decimal point alone decides the kind: 1.0 is a number, not an integer.
  EXPECT_TRUE(json["a"][0].Is(Kind::Number));
  EXPECT_EQ(json["a"][1].AsText(), "q\"\\");
  EXPECT_EQ(json["big"].AsUnsigned(), UINT64_MAX);
  // A missing member reads as null, and so does anything looked up inside it, so chains need no
  // checks. Only Has tells a missing member from a null one.
  EXPECT_TRUE(json["n"].IsNull() && json.Has("n") && !json.Has("m") && json["m"]["deeper"][3].IsNull());

  struct {
    const Json& value;
    // Lines and columns start at 1, and a position is that of the value, not of its key. In the
    // first line, "z" starts at column 3 and its value at column 8.
    int line, column;
  } places[] = {{json, 1, 1},          {json["z"], 1, 8},     {json["a"], 2, 8},
                {json["a"][0], 2, 9},  {json["a"][1], 2, 14}, {json["a"][2], 2, 23},
                {json["a"][3], 2, 41}, {json["a"][4], 2, 47}, {json["n"], 3, 8}};
  for (auto& [value, line, column] : places)
    EXPECT_EQ(std::pair(value.Line(), value.Column()), std::pair(line, column)) << line << ", " << column;
}

TEST(Json, ParseErrorsNameLineAndColumn) {
  // Some cases leave the column open and fix only the line.
  std::pair<const char*, const char*> cases[] = {{"{\"a\": 1,\n  oops}", "line 2, column 3: "},
                                                 {"", "line 1, column 1: "},
                                                 {"[1] 2", "line 1, column 5: "},
                                                 {"[\"a\nb\"]", "line 1, column "},
                                                 {"[1e999]", "line 1, column "},
                                                 {"{\"a\" 1}", "line 1, column 7: "}};
  for (auto [text, start] : cases) {
    try {
      Json::Parse(text);
      ADD_FAILURE() << text;
    } catch (const JsonError& error) {
      EXPECT_TRUE(std::string_view(error.what()).starts_with(start)) << text << " gives " << error.what();
    }
  }
  // Deep nesting must end in an ordinary error instead of exhausting the stack.
  EXPECT_THROW(Json::Parse(std::string(100000, '[')), JsonError);
  // The number itself parses, but it is above the int maximum of 2147483647, so the conversion
  // throws.
  EXPECT_THROW(Json::Parse("[3000000000]")[0].AsInt(), JsonError);
}

TEST(Json, WritesCompactAndIndented) {
  Json json;
  // Characters outside ASCII are escaped as UTF-16 units, so the four-byte character becomes a
  // pair. The invalid byte FF becomes U+FFFD.
  json.Set("text", "\xC3\xA9\xF0\x9F\x98\x80\n\"\xFF").Set("none", nullptr).Set("empty", Json::Items());
  // A float is written with its own shortest digits, 0.1 rather than 0.10000000149. A whole float
  // keeps ".0", so that it is read back as a number and not as an integer.
  json.Set("numbers", Json::Items{1, 0.1f, 3.0f, 0.1, UINT64_MAX, -1e20});
  EXPECT_EQ(json.Write(), R"({"text":"\u00e9\ud83d\ude00\n\"\ufffd","none":null,"empty":[],)"
                          R"("numbers":[1,0.1,3.0,0.1,18446744073709551615,-1E+20]})");
  EXPECT_EQ(Json::Parse(json.Write())["numbers"], json["numbers"]);
  // Setting an existing name replaces its value but keeps its place in the order.
  EXPECT_EQ(json.Set("text", 1).Set("numbers", Json::Items{true}).Write(true),
            "{\n    \"text\": 1,\n    \"none\": null,\n    \"empty\": [],\n    \"numbers\": [\n        true\n    ]\n}");
}

template <class T>
void ExpectBothWays(const T& value, const std::string& text) {
  EXPECT_EQ(ToJson(value).Write(), text);
  EXPECT_EQ(FromJson<T>(text), value) << text;
}

TEST(Json, ValuesConvertToJsonAndBack) {
  // A float can't hold 16777217, so the value is already rounded to 16777216 before it is written.
  ExpectBothWays(std::vector<std::optional<float>>{0.1f, {}, 16777217}, "[0.1,null,16777216.0]");
  ExpectBothWays(std::array<uint8_t, 2>{7, 255}, "[7,255]");
  ExpectBothWays<uint64_t>(UINT64_MAX, "18446744073709551615");
  ExpectBothWays<int64_t>(INT64_MIN, "-9223372036854775808");
  // Keys of a table become JSON names, so negative integers must survive as text.
  Table<int, Date> dates{{7, Date(2024, 1, 31)}, {-1, Date()}};
  EXPECT_EQ(FromJson<decltype(dates)>(ToJson(dates).Write()).Values(), dates.Values());
  EXPECT_EQ(*FromJson<Shared<std::string>>("\"x\""), "x");
  EXPECT_EQ(FromJson<Shared<std::string>>("null"), nullptr);
}

TEST(Json, RecordFieldsMatchExactNames) {
  // Names are case-sensitive, so "Share" is ignored and share keeps its default of 1. A null
  // leaves a field as it was, and a null list element still yields a default record. Enum values
  // are read by name here but written as numbers.
  auto basket = FromJson<Sample::Basket>(R"({"itemId":3, "Share":9, "prizes":[{"itemId":7}, null], "colour":"Blue",
                                             "note":null, "unknown":{}})");
  EXPECT_EQ(basket.itemId, 3);
  EXPECT_EQ(basket.share, 1);
  ASSERT_EQ(basket.prizes.size(), 2u);
  EXPECT_EQ(basket.prizes[0].itemId, 7);
  EXPECT_EQ(basket.note, "as it was");
  EXPECT_EQ(ToJson(basket).Write(), R"({"itemId":3,"share":1.0,"prizes":[{"itemId":7,"share":1.0},)"
                                    R"({"itemId":0,"share":1.0}],"colour":5,"note":"as it was"})");
  EXPECT_THROW(FromJson<Sample::Basket>(R"({"colour":"Green"})"), JsonError);
}

/// Reads a value as templates do: records the fields that don't fit, and fills the others.
class NotingReader : public JsonReader {
 public:
  std::vector<std::string> notes;

 private:
  bool ReadSpecial(const Json& from, const TypeInfo& type, void* to) override {
    // Returning false leaves the value to the normal conversion. Only an integer meant for a text
    // field is handled here.
    if (type.kind != Kind::Text || !from.Is(Kind::Integer)) return false;
    *static_cast<std::string*>(to) = "text " + std::to_string(from.AsInt());
    return true;
  }
  void OnUnknownField(const Json& value, const TypeInfo& type, std::string_view name) override {
    // The error is built for its message, which includes the position, and is not thrown.
    notes.push_back(value.Error(type.name + " has no " + std::string(name)).what());
  }
  void OnBadField(const JsonError& error, const TypeInfo&, std::string_view name) override {
    // Because this doesn't rethrow, reading goes on with the next field.
    notes.push_back(std::string(name) + ", " + error.what());
  }
};

TEST(Json, CustomReaderHandlesMismatchedFields) {
  Sample::Basket basket;
  NotingReader reader;
  // The three fields take one path each: a text can't become an integer and is noted, an unknown
  // name is noted, and the integer for note is converted by ReadSpecial.
  reader.Read(Json::Parse("{\"itemId\": \"x\",\n \"size\": 2, \"note\": 12}"), TypeOf<Sample::Basket>(), &basket);
  EXPECT_EQ(basket.note, "text 12");
  EXPECT_EQ(reader.notes,
            (std::vector<std::string>{"itemId, line 1, column 12: an integer is expected here, not a text",
                                      "line 2, column 10: Sample.Basket has no size"}));
}

TEST(Json, ValuesOfWrongTypeOrRangeAreRefused) {
  // Nothing is rounded, wrapped or converted from text to make it fit: 256 is one above the
  // uint8_t maximum, and 9223372036854775808 one above that of int64_t.
  EXPECT_THROW(FromJson<int>("1.5"), JsonError);
  EXPECT_THROW(FromJson<int>("\"1\""), JsonError);
  EXPECT_THROW(FromJson<uint8_t>("256"), JsonError);
  EXPECT_THROW(FromJson<uint32_t>("-1"), JsonError);
  EXPECT_THROW(FromJson<int64_t>("9223372036854775808"), JsonError);
  EXPECT_THROW(FromJson<float>("1e39"), JsonError);
  EXPECT_THROW((FromJson<std::array<int, 2>>("[1]")), JsonError);
  EXPECT_THROW((FromJson<Table<int, int>>("{\"a\":1}")), JsonError);
  EXPECT_THROW(FromJson<std::string*>("\"x\""), JsonError);
}

}  // namespace
