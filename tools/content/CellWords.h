#pragma once
#include <functional>
#include <string>

#include "engine/core/types/TypeInfo.h"

namespace content {

/// What the cells of such a field hold, for people: "a whole number", "one of Left, Right, Level".
std::string WordsOf(const TypeInfo& type);
/// ": write 1200" for "1,200" and "۱۲۰۰", "1,2" for "1،2"; a day made of "4/12" is told, too. Empty when
/// nothing makes it fit.
std::string AdviceFor(const std::string& cell, const std::function<bool(const std::string&)>& fits);

/// As spreadsheets write a day or a long number. They take "4/12" and "1-2" for a day, make 2.02703E+11 of
/// 202703200000, and what was typed is gone.
bool IsMadeBySpreadsheet(const std::string& cell);
inline constexpr const char* AdviceForMade =
    "a spreadsheet makes this of what is typed. Type '' before it, such as ''4/12 or ''2027/12/31";

}  // namespace content
