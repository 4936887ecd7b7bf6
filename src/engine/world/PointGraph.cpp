#include "engine/world/PointGraph.h"

#include "engine/core/Log.h"
#include "engine/files/text/Text.h"

namespace engine {
namespace {

std::optional<GraphPoint> ParsePoint(std::string_view line) {
  std::vector<std::string> words = Split(line, ' ');
  if (words.size() != 5 || words[0] != "point") return {};
  auto x = TryParse<float>(words[2]), y = TryParse<float>(words[3]), z = TryParse<float>(words[4]);
  if (!x || !y || !z) return {};
  return GraphPoint{words[1], {*x, *y, *z}};
}

}  // namespace

std::optional<GraphPoint> PointGraph::Find(const std::string& id) const {
  const GraphPoint* point = _points.Find(id);
  return point ? std::optional(*point) : std::nullopt;
}

void PointGraph::SetWalkable(const std::string& id, bool walkable) {
  if (GraphPoint* point = _points.Find(id)) point->walkable = walkable;
}

void GraphHost::Read(const std::string& text) {
  _graphs.clear();
  for (const std::string& written : Split(text, '\n')) {
    std::string_view line = Trim(written);
    if (line == "graph") {
      _graphs.push_back(std::make_shared<PointGraph>());
    } else if (std::optional<GraphPoint> point = ParsePoint(line); point && !_graphs.empty()) {
      _graphs.back()->Add(*point);
    } else if (!line.empty()) {
      Log::Error("A graph cannot hold the line: {}", line);
      return _graphs.clear();
    }
  }
}

}  // namespace engine
