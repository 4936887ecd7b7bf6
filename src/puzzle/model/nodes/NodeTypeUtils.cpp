/*
 * Compares piece types and combines special pieces: a merge reduces the group to its two strongest
 * types, by the enum order of NodeType, and looks this pair up in a table.
 */
#include "puzzle/model/nodes/NodeTypeUtils.h"

#include "framework/random/TesselRandom.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"

namespace {

using enum NodeType;

bool IsLine(NodeType type) { return type == H1 || type == V1; }

struct Merge {
  NodeType stronger, weaker, result;
};
constexpr Merge Merges[] = {
    {Cross, Cross, Merged_Cross_Cross}, {H1, Cross, Merged_HV1_Cross},  {H1, H1, Merged_HV1},
    {Area3, Cross, Merged_Area3_Cross}, {Area3, H1, Merged_HV3},        {Area3, Area3, Merged_Area5},
    {All, Cross, Merged_All_Changing},  {All, H1, Merged_All_Changing}, {All, Area3, Merged_All_Changing},
    {All, All, Merged_All_All}};

}  // namespace

// Not transitive: H1 and V1 are both equal to HV1, but not to each other.
bool NodeTypeHelper::NodeTypeEqual(NodeType left, NodeType right) {
  return left == right || (left == HV1 && IsLine(right)) || (right == HV1 && IsLine(left));
}

NodeType NodeTypeUtils::TryMergeToItem(const PuzzleNodeInstance& baseNode, const NodeList& all) {
  if (!baseNode.IsItemNode()) return None;
  NodeType stronger = None, weaker = None;
  for (const PuzzleNodeInstance* node : all) {
    NodeType type = IsLine(node->Type) ? H1 : node->Type;
    // Must run before stronger changes, or a single piece would be paired with itself. Cross,
    // Area3 and V1 end as Area3 and H1, which gives Merged_HV3. One piece alone leaves None here
    // and matches no row.
    weaker = std::max(weaker, std::min(stronger, type));
    stronger = std::max(stronger, type);
  }
  for (const Merge& merge : Merges)
    if (merge.stronger == stronger && merge.weaker == weaker) return merge.result;
  return None;
}

NodeType NodeTypeUtils::GetNodeChangeType(NodeType sourceType, bool randomHV) {
  if (sourceType != HV1 || !randomHV) return sourceType;
  return MarlowFramework::TesselRandom::Range(0, 2) == 0 ? H1 : V1;
}
