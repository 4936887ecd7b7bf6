/*
 * Checks searching and replacing with regular expressions on UTF-8 text, including line breaks and
 * empty matches.
 */
#include "engine/files/text/Pattern.h"

#include <gtest/gtest.h>

namespace {

TEST(Pattern, FindsNamedGroupsAcrossLines) {
  // The first group is lazy and stops at the first colon, so the second takes "b:c" and the next
  // line.
  Pattern id("^(?<region>.+?)\\:(?<facility>.+?)$", {.dotMatchesNewlines = true});
  auto match = id.Find("\xC3\xA9:b:c\nd");
  ASSERT_TRUE(match);
  EXPECT_EQ(match->Group("region"), "\xC3\xA9");
  EXPECT_EQ(match->Group(2), "b:c\nd");
  EXPECT_FALSE(id.Find("none"));
  EXPECT_THROW(match->Group("other"), std::invalid_argument);
}

TEST(Pattern, AllMatchesAreFoundAndReplacedLiterally) {
  Pattern tag("<.*?>");
  auto tags = tag.FindAll("\xC3\xA9<b>x</b>");
  ASSERT_EQ(tags.size(), 2u);
  // Offsets count bytes, and the accented letter takes two.
  EXPECT_EQ(tags[0].Start(), 2u);
  EXPECT_EQ(tags[1].Text(), "</b>");
  // "$1" is inserted as it stands, not as a group.
  EXPECT_EQ(Pattern("\\{name\\}", {.ignoreCase = true}).Replace("Hi {NAME}, {name}!", "$1\\"), "Hi $1\\, $1\\!");
  // Empty matches count too: before a, after x and at the end.
  EXPECT_EQ(Pattern("x*").Replace("axb", "-"), "-a--b-");
}

TEST(Pattern, RefusesAMalformedExpression) { EXPECT_THROW(Pattern("(a"), std::invalid_argument); }

}  // namespace
