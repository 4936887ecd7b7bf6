#pragma once
#include "engine/draw/Camera.h"
#include "engine/draw/Display.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/LayoutGroups.h"
#include "engine/ui/Pointers.h"
#include "events/tower/scroll/PocketCustomLoopScrollCellBase.h"
#include "events/tower/scroll/PocketCustomVerticalScrollRect.h"

/// A cell of the endless list. It remembers the number of the entry that it shows.
class PlainFloor : public PocketBuilding::PocketCustomLoopScrollCellBase {
 public:
  static inline int bound = 0;
  int entry = -1;
  void InitCell(int idx) override {
    entry = idx;
    ++bound;
  }
};

/// The scroll view of the tower, with the same sizes as in the tower's scene: floors that are 440 high, in a view that
/// is 420 high and begins 330 below the upper edge of the screen.
class FloorList : public Tracked {
 public:
  FloorList() {
    Display::SetSize(1920, 1080);
    SceneObject::Make("Events")->Add<EventSystem>();
    auto canvas = SceneObject::Make("Canvas");
    canvas->Add<Canvas>()->SetCamera(SceneObject::Make("Camera")->Add<Camera>());
    canvas->Add<CanvasScaler>();
    auto top = Rectangle::GetOrAddOn(*canvas->Get<Canvas>());
    auto hangs = [](Ref<Rectangle> rectangle, Vector2 size, float below) {
      rectangle->SetAnchorMin({0.5f, 1});
      rectangle->SetAnchorMax({0.5f, 1});
      rectangle->SetPivot({0.5f, 1});
      rectangle->SetSizeDelta(size);
      rectangle->SetAnchoredPosition({0, -below});
      return rectangle;
    };
    auto area = hangs(Rectangle::New("Floors", top), {1000, 420}, 330);
    view = area->Object()->Add<PocketBuilding::PocketCustomVerticalScrollRect>();
    view->content = hangs(Rectangle::New("Content", area), {1000, 0}, 0);
    view->content->Object()->Add<ColumnLayout>();
    view->content->Object()->Add<SizeFitter>()->SetFit(false, true);
    auto cell = hangs(Rectangle::New("Floor", top), {1000, 440}, 0);
    floor = cell->Object()->Add<PlainFloor>();
    cell->Object()->SetActive(false);
  }
  void Open(int count, int at, int cells = 7) { view->Init(floor, count, at, cells, 1, {this, &FloorList::Hear}); }
  void Hear(int first, int, float size, float above) {
    ++told;
    const float hidden = std::floor((above + 0.05f) / size);
    onLine = view->TotalCount - 1 - first - static_cast<int>(hidden);
  }
  /// Scrolls like the mouse wheel or a finger does.
  void MoveBy(float up) { view->SetContentAnchoredPosition({0, view->content->AnchoredPosition().y + up}); }
  std::vector<int> Entries() const {
    std::vector<int> entries;
    for (const auto& cell : view->Object()->FindAllInTree<PlainFloor>()) entries.push_back(cell->entry);
    return entries;
  }

  Ref<PocketBuilding::PocketCustomVerticalScrollRect> view;
  Ref<PlainFloor> floor;
  int told = 0;
  int onLine = -1;
};
