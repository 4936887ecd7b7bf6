#include "framework/ScreenLogShow.h"

#include "engine/core/time/Clock.h"
#include "engine/draw/Display.h"
#include "framework/collections/ListUtility.h"

void ScreenLogShow::AddShowLog(const std::string& log, float showTime) {
  if (_instance) _instance->_showLogsList.push_back({log, static_cast<float>(Clock::Real()) + showTime});
}

void ScreenLogShow::OnWake() {
  _instance = this;
  int height = Display::Height();
  _style.colour = {1, 1, 0, 1};
  _style.fontSize = std::floor(height * 0.028f);
  _showRect = {0, 100, 800, height - 100.0f};
}

void ScreenLogShow::OnFirstFrame() { StartRoutine(RemoveExpiredLines()); }

void ScreenLogShow::DrawGui() {
  _logInfoBuilder.clear();
  for (const ScreenLog& line : _showLogsList) _logInfoBuilder.append(line.Log).append("\n");
  gui::Label(_showRect, _logInfoBuilder, _style);
}

Routine ScreenLogShow::RemoveExpiredLines() {
  while (true) {
    _showLogsList =
        ListUtility::FilterList(_showLogsList, [](const ScreenLog& line) { return line.EndShowTime > Clock::Real(); });
    co_await Seconds(1);
  }
}
