#include "engine/files/Json.h"

#include <gtest/gtest.h>

namespace {

TEST(Json, KeepsOrderKindsAndPlaces) {
  Json json = Json::Parse(R"({ "z": 1, // first
  "a": [1.0, "q\"\\", -12 /* twelve */, true, {}],
  "n": null, "big": 18446744073709551615 })");
  ASSERT_EQ(json.AsObject().size(), 4u);
  EXPECT_EQ(json.AsObject()[0].first, "z");
  EXPECT_TRUE(json["z"].Is(Kind::Integer));
  EXPECT_TRUE(json["a"][0].Is(Kind::Number));
  EXPECT_EQ(json["a"][1].AsText(), "q\"\\");
  EXPECT_EQ(json["big"].AsUnsigned(), UINT64_MAX);
  EXPECT_TRUE(json["n"].IsNull() && json.Has("n") && !json.Has("m") && json["m"]["deeper"][3].IsNull());

  struct {
    const Json& value;
    int line, column;
  } places[] = {{json, 1, 1},          {json["z"], 1, 8},     {json["a"], 2, 8},
                {json["a"][0], 2, 9},  {json["a"][1], 2, 14}, {json["a"][2], 2, 23},
                {json["a"][3], 2, 41}, {json["a"][4], 2, 47}, {json["n"], 3, 8}};
  for (auto& [value, line, column] : places)
    EXPECT_EQ(std::pair(value.Line(), value.Column()), std::pair(line, column)) << line << ", " << column;
}

TEST(Json, TellsWhatIsWrongAndWhere) {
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
  EXPECT_THROW(Json::Parse(std::string(100000, '[')), JsonError);
  EXPECT_THROW(Json::Parse("[3000000000]")[0].AsInt(), JsonError);
}

}  // namespace
