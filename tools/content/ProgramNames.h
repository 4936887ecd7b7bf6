#pragma once
#include <string>
#include <unordered_set>

namespace content {

/// What scripts can call by name: the members of all types, and those of the script machine's own libraries.
const std::unordered_set<std::string>& NamesOfProgram();

/// The words in the texts of its sources, by which it asks content and scripts.
const std::unordered_set<std::string>& TextsOfProgram();

}  // namespace content
