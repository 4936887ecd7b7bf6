#include "engine/draw/meshes/ModelMesh.h"
#include "engine/files/Binary.h"
#include "fuzz/Fuzz.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) try {
  ModelMesh::Shape shape = ModelMesh::Read({data, size});
  for (const ModelMesh::Edge& edge : shape.edges)
    Require(edge.to < std::ssize(shape.corners) && edge.right * 3 < std::ssize(shape.triangles));
  return 0;
} catch (const BinaryError&) {
  return 0;
}
