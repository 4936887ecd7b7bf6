/*
 * Names lists of cells and pieces; their plain pointers own nothing.
 */
#pragma once

class PuzzleBlockInstance;
class PuzzleNodeInstance;

using BlockList = std::vector<PuzzleBlockInstance*>;
using NodeList = std::vector<PuzzleNodeInstance*>;
