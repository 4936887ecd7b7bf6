#pragma once
#include <functional>
#include <string>
#include <unordered_set>

namespace content {

/// What content can ask for by name: the members of all types, those of the script machine's own libraries, and live
/// events.
const std::unordered_set<std::string>& NamesOfProgram();

/// The words in the texts of its sources, by which it asks content and scripts.
const std::unordered_set<std::string>& TextsOfProgram();

/// Each of its sources, with its path below "src".
void EachSource(const std::function<void(const std::string& path, std::string_view text)>& step);

/// Where a class's source lies, which is named after it: "events/trip/HawaiiTripManager.cpp". Empty when there is none.
std::string PathOf(const std::string& className);
/// Its text, or an empty one.
std::string SourceOf(const std::string& className);

/// "…/EventKinds.cpp:12": where one of its sources says something, for a fault that content finds in it.
std::string PlaceInProgram(const std::string& source, std::string_view said);

}  // namespace content
