#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Maths.h"
#include "engine/core/Table.h"
#include "engine/core/objects/Component.h"

namespace engine {

struct GraphPoint {
  std::string id;
  Vector3 position;
  bool walkable = true;
};

/// Places by name.
class PointGraph {
 public:
  /// It replaces a point of the same name.
  void Add(const GraphPoint& point) { _points.Set(point.id, point); }
  std::optional<GraphPoint> Find(const std::string& id) const;
  void SetWalkable(const std::string& id, bool walkable);

 private:
  Table<std::string, GraphPoint> _points;
};

/// Holds the graphs of one file: a line "graph" begins one, and each "point ID X Y Z" adds to it.
class GraphHost : public Component {
 public:
  /// Replaces what it held. A damaged file is logged and leaves no graph.
  void Read(const std::string& text);
  const std::vector<Shared<PointGraph>>& Graphs() const { return _graphs; }

 private:
  std::vector<Shared<PointGraph>> _graphs;
};

}  // namespace engine
