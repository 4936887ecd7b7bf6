#pragma once
#include <functional>
#include <string>

#include "engine/core/types/TypeInfo.h"

namespace content {

/// Describes the values of a field for error messages: "a whole number", "one of Left, Right, Level".
std::string DescribeValidValues(const TypeInfo& type);
/// Returns advice such as ": write 1200" for the cells "1,200" and "۱۲۰۰", or ": write 1,2" for "1،2". Also recognises
/// days that a spreadsheet has made of "4/12". Returns an empty text if no correction is valid.
std::string CorrectionHint(const std::string& cell, const std::function<bool(const std::string&)>& fits);

/// True if the cell looks like a day or a long number that a spreadsheet has written. Spreadsheets read "4/12" and
/// "1-2" as days, and turn 202703200000 into 2.02703E+11. The original text is lost then.
bool IsDamagedBySpreadsheet(const std::string& cell);
inline constexpr const char* AdviceForMade =
    "probably changed by a spreadsheet. Type it again, with '' before it, such as ''4/12 or ''2027/12/31";

}  // namespace content
