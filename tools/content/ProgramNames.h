#pragma once
#include <functional>
#include <string>
#include <unordered_set>

namespace content {

/// Returns the names that content can use: the members of all types and of Lua's own libraries, and the ids of live
/// events.
const std::unordered_set<std::string>& NamesOfProgram();

/// Returns all words in the string literals of the program's sources. The program finds content and scripts by them.
const std::unordered_set<std::string>& WordsInStringLiterals();

/// Calls `step` for each source file of the program. The path is relative to "src".
void EachSource(const std::function<void(const std::string& path, std::string_view text)>& step);

/// Returns the path of a class's source file, for example "events/trip/HawaiiTripManager.cpp". Empty if there is none.
std::string PathOf(const std::string& className);
/// Returns the source code of a class, or an empty text.
std::string SourceCodeOf(const std::string& className);

/// Returns the line of a source file that contains the text `said`, for example "…/EventKinds.cpp:12", for error
/// messages.
std::string PlaceInProgram(const std::string& source, std::string_view said);

}  // namespace content
