#include "engine/ui/Gui.h"
#include "engine/draw/Display.h"
#include "engine/files/assets/Resources.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/TextInput.h"

namespace engine {
namespace {

constexpr float DragPixels = 10;
constexpr float WheelPixels = 600;  // pixels to scroll for a wheel axis value of 1

struct Scroll {
  Rect view;
  Vector2 shift;  // the offset that converts coordinates of the scrolled content to screen coordinates
};

struct State {
  std::vector<Rect> covered, lastCovered;
  std::optional<Scroll> scroll;
  Vector2 pressedAt{-1, -1}, lastPointer;
  bool dragged = false;  // the press has scrolled a list, so it is not a click
  bool changed = false;
  Asset<GuiSkin> skin;
  Asset<FontAsset> font;
  Ref<TextInput> field;  // receives the typed text of the focused TextField()
  Rect fieldArea;
};
State state;

Vector2 FlipY(Vector2 screen) { return {screen.x, Display::Height() - screen.y}; }

/// Returns the pointer's position, in pixels from the upper left corner. Also stores where a press has begun.
Vector2 UpdatePointer() {
  const Vector2 now = FlipY(Pointers::Position());
  if (Pointers::WasPressed()) {
    state.pressedAt = state.lastPointer = now;
    state.dragged = false;
  }
  return now;
}

const GuiSkin& Skin() {
  static const GuiSkin plain;
  return state.skin ? *state.skin : plain;
}

Rect Intersection(const Rect& area, const Rect& view) {
  const float left = std::max(area.x, view.x), top = std::max(area.y, view.y);
  return {left, top, std::max(0.0f, std::min(area.Right(), view.Right()) - left),
          std::max(0.0f, std::min(area.Top(), view.Top()) - top)};
}

/// Converts a control's area to screen coordinates, and returns its visible part, which is empty outside the scroll
/// view.
Rect ConvertToScreenAndRegister(Rect& area) {
  Rect shown = area;
  if (state.scroll) {
    area.x += state.scroll->shift.x;
    area.y += state.scroll->shift.y;
    shown = Intersection(area, state.scroll->view);
  }
  if (shown.width > 0 && shown.height > 0) state.covered.push_back(shown);
  return shown;
}

bool HoldsPress(const Rect& shown) { return Pointers::IsPressed() && shown.Contains(state.pressedAt); }

bool Clicked(const Rect& shown) {
  const Vector2 pointer = UpdatePointer();
  return Pointers::WasReleased() && !state.dragged && shown.Contains(state.pressedAt) && shown.Contains(pointer);
}

void DrawTextIfVisible(const Rect& area, const Rect& shown, std::string_view text, Vector2 alignment) {
  if (shown.height < area.height / 2) return;
  gui::Label({area.x + 6, area.y, area.width - 12, area.height}, text,
             {.colour = Skin().Words,
              .fontSize = std::floor(Skin().FontSize * Display::Height()),
              .alignment = alignment,
              .font = state.font});
}

}  // namespace

void gui::SetSkin(Asset<GuiSkin> skin) {
  if (skin == state.skin) return;
  state.skin = std::move(skin);
  state.font = Skin().Font.empty() ? nullptr : Resources::Load<FontAsset>(Skin().Font);
}

bool gui::Button(Rect area, std::string_view text) {
  const Rect shown = ConvertToScreenAndRegister(area);
  const Vector2 pointer = UpdatePointer();
  const bool sunk = HoldsPress(shown) && shown.Contains(pointer) && !state.dragged;
  if (shown.height <= 0) return false;
  Fill({shown.x + 1, shown.y + 1, shown.width - 2, shown.height - 2}, sunk ? Skin().Pressed : Skin().Control);
  DrawTextIfVisible(area, shown, text, {0.5f, 0.5f});
  return Clicked(shown);
}

std::string gui::TextField(Rect area, const std::string& text) {
  const Rect shown = ConvertToScreenAndRegister(area);
  if (Clicked(shown)) {
    if (!state.field) state.field = SceneObject::Make("GuiField")->Add<TextInput>();
    state.field->SetText(text);
    state.field->Focus();
    state.fieldArea = area;
  }
  const bool written = state.field && TextInput::Focused() == state.field && state.fieldArea == area;
  const std::string now = written ? state.field->Text() : text;
  if (now != text) state.changed = true;
  Fill(shown, Skin().Field);
  DrawTextIfVisible(area, shown, written ? now + "|" : now, {0, 0.5f});
  return now;
}

Vector2 gui::BeginScroll(Rect view, Vector2 position, Rect content) {
  const Vector2 pointer = UpdatePointer();
  state.covered.push_back(view);
  if (HoldsPress(view)) {
    if ((pointer - state.pressedAt).Length() > DragPixels) state.dragged = true;
    if (state.dragged) position = position - (pointer - state.lastPointer);
  }
  if (view.Contains(pointer)) position.y -= Pointers::WheelAxis() * WheelPixels;
  position.x = std::clamp(position.x, 0.0f, std::max(0.0f, content.width - view.width));
  position.y = std::clamp(position.y, 0.0f, std::max(0.0f, content.height - view.height));
  state.scroll = {view, Vector2(view.x - content.x, view.y - content.y) - position};
  return position;
}

void gui::EndScroll() { state.scroll.reset(); }

float gui::ScrollBar(Rect area, float value, float thumb, float from, float to) {
  const Rect shown = ConvertToScreenAndRegister(area);
  const float pixels = area.width / std::max(to - from, 0.0001f);
  const Vector2 pointer = UpdatePointer();
  float now = value;
  if (HoldsPress(shown)) now = std::clamp(from + (pointer.x - area.x) / pixels, from, std::max(from, to - thumb));
  if (now != value) state.changed = true;
  Fill(shown, Skin().Field);
  Fill({area.x + (now - from) * pixels, area.y, std::max(thumb * pixels, 8.0f), area.height}, Skin().Pressed);
  return now;
}

bool gui::Changed() { return state.changed; }
void gui::ClearChanged() { state.changed = false; }

bool gui::Covers(Vector2 screen) {
  return std::ranges::any_of(state.lastCovered, [&](const Rect& area) { return area.Contains(FlipY(screen)); });
}

void gui::EndPass() {
  state.lastPointer = FlipY(Pointers::Position());
  std::swap(state.lastCovered, state.covered);
  state.covered.clear();
  state.changed = false;
}

}  // namespace engine
