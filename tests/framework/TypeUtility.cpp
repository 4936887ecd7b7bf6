#include "framework/TypeUtility.h"

#include <gtest/gtest.h>

#include "config/StringConverter.h"
#include "framework/Levels.h"

namespace {

TEST(TypeUtility, EnumMemberIsFoundByNameNotNumber) {
  for (auto [text, exact, any] :
       std::vector<std::tuple<const char*, ELevel, ELevel>>{{"Open", ELevel::Open, ELevel::Open},
                                                            {"open", ELevel::None, ELevel::Open},
                                                            {" Open", ELevel::None, ELevel::None},
                                                            {"4", ELevel::None, ELevel::None}}) {
    EXPECT_EQ(TypeUtility::GetEnumFromString<ELevel>(text, true), exact) << text;
    EXPECT_EQ(TypeUtility::GetEnumFromString<ELevel>(text, false), any) << text;
  }
}

TEST(StringConverter, EnumTextAcceptsNamesNumbersAndLists) {
  for (auto [text, value] : std::vector<std::pair<const char*, int>>{{"open", 1},
                                                                     {"4", 4},
                                                                     {"9", 9},
                                                                     {"Open, closed", 5},
                                                                     {"", 0},
                                                                     {"ajar", 0},
                                                                     {"open,ajar", 0},
                                                                     {"5000000000", 0}})
    EXPECT_EQ(static_cast<int>(StringConverter::StringToEnum<ELevel>(text)), value) << text;
}

}  // namespace
