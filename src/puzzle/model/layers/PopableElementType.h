#pragma once

/// The types of layers. Cells (Block) and pieces (Node) also count as layers. The numbers are stored in levels and
/// saved puzzles.
enum class PopableElementType {
  None,
  Node,
  Box,
  Block,
  Grass,
  Chain,
  Ice,
  Cookie,
  Cracker,
  Snowman,
  WallPaper,
  Hidden,
  NoHidden,
  Jelly,
  Launcher,
  WaterDrop,
  Brick,
  FoodBag,
  PaintDrop,
  PaintBox,
  SurpriseBoxDrop,
  JigsawBoard,
  SpreadingIce,
  WaterDrop2,
  Count
};
static_assert(static_cast<int>(PopableElementType::WaterDrop2) == 23,
              "Levels know these numbers: what is new comes last");

/// Returns the position of a layer type among the layers of a cell or piece. 0 is the top layer, which a hit reaches
/// first. Types without a position of their own share the last one.
constexpr int SlotOf(PopableElementType type) {
  constexpr int slots[] = {22, 8, 11, 20, 17, 3, 15, 10, 13, 12, 1, 18, 22, 2, 21, 4, 19, 7, 5, 9, 6, 0, 16, 14};
  static_assert(std::size(slots) == static_cast<int>(PopableElementType::Count));
  return type > PopableElementType::None && type < PopableElementType::Count ? slots[static_cast<int>(type)] : 22;
}
