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

/// A set of positions, each of which has a name.
class PointGraph {
 public:
  /// Replaces an existing point with the same name.
  void Add(const GraphPoint& point) { _points.Set(point.id, point); }
  std::optional<GraphPoint> Find(const std::string& id) const;
  void SetWalkable(const std::string& id, bool walkable);

 private:
  Table<std::string, GraphPoint> _points;
};

/// Holds the graphs of one file. A line "graph" starts a new graph, and each line "point ID X Y Z" adds a point to it.
class GraphHost : public Component {
 public:
  /// Replaces all graphs. If the file is damaged, logs an error and keeps no graph.
  void Read(const std::string& text);
  const std::vector<Shared<PointGraph>>& Graphs() const { return _graphs; }

 private:
  std::vector<Shared<PointGraph>> _graphs;
};

}  // namespace engine
