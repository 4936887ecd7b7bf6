#include "puzzle/elements/large/PuzzleSnowManGenerator.h"

#include "puzzle/elements/large/PuzzleOwnerNode.h"

void PuzzleSnowManGenerator::GenerateSnowMan(const BlockList& blocks) {
  PuzzleOwnerNode::CreateOwnersOfParts(blocks, NodeType::SubSnowMan, NodeType::SnowMan);
  GenerateBoulder(blocks);
}

void PuzzleSnowManGenerator::GenerateBoulder(const BlockList& blocks) {
  PuzzleOwnerNode::CreateOwnersOfParts(blocks, NodeType::SubBoulder, NodeType::Boulder);
}
