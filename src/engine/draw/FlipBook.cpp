#include "engine/draw/FlipBook.h"

#include "engine/draw/materials/Materials.h"

namespace engine {

void FlipBook::OnWake() {
  if (!SharedMaterial()) SetSharedMaterial(Materials::Sprite());
}

void FlipBook::OnFrame() { _time += Clock::Delta(); }

bool FlipBook::Playing() const { return !oneShot || _time * rate < static_cast<float>(columns * rows); }

int FlipBook::CurrentCell() const { return ToInt(_time * rate) % std::max(columns * rows, 1); }

void FlipBook::Fill(DrawList& list, const Camera&) {
  if (!sprite || columns < 1 || rows < 1 || !Playing()) return;
  const Vector2 cells(columns, rows), cell(CurrentCell() % columns, rows - 1 - CurrentCell() / columns);
  const Vector2 whole = sprite->SizeInPixels() / sprite->PixelsPerUnit(), pivot = sprite->Pivot();
  const Rect& uv = sprite->UvRect();
  auto corner = [&](float x, float y) {
    return Vertex{.position = {(x - pivot.x) * whole.x / cells.x, (y - pivot.y) * whole.y / cells.y},
                  .uv = {uv.x + uv.width * (cell.x + x) / cells.x, uv.y + uv.height * (cell.y + y) / cells.y}};
  };
  const Vertex corners[] = {corner(0, 0), corner(0, 1), corner(1, 1), corner(1, 0)};
  list.AddQuads(PaintOf(0, sprite->Picture().Get()), corners, GetTransform()->ToWorld(), colour);
}

}  // namespace engine
