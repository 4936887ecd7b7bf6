#include "puzzle/play/records/PuzzleDumpCollector.h"

#include "PuzzleDumpInfo.pb.h"
#include "engine/files/text/Text.h"
#include "framework/random/TesselRandom.h"
#include "player/UserInfoManager.h"
#include "puzzle/elements/large/PuzzlePartNode.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/layers/PuzzleState.h"
#include "puzzle/model/nodes/NodeFactory.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/play/run/PuzzleGameMain.h"

namespace {

using TargetInfos = google::protobuf::RepeatedPtrField<Puzzle::TargetInfo>;

void DumpToTargets(TargetInfos& list, const std::vector<LevelData::LevelTarget>& targets) {
  for (const LevelData::LevelTarget& target : targets) {
    Puzzle::TargetInfo& info = *list.Add();
    info.set_targettype(static_cast<int>(target.Type));
    info.set_targetcount(target.Count);
  }
}

template <class Info>
void DumpMovesAndRandomState(Info& info) {
  info.set_leftmovestep(PuzzleGameMain::Instance()->Level->GetLimitCounter());
  *info.mutable_randomcondition() = MarlowFramework::TesselRandom::GetRandomState();
  *info.mutable_noderandom() = NodeFactory::GetRandomState();
}

int LifeOf(const PuzzleBlockInstance& block, PopableElementType type) {
  IPoppable* layer = block.PuzzleStatuses.Find(type);
  return layer && layer->AsState() ? layer->AsState()->Life : 0;
}

Puzzle::PuzzleGameMessage CreateBoardMessage(Puzzle::MessageType type) {
  Puzzle::PuzzleGameMessage message;
  message.set_messagetype(type);
  *message.mutable_gameinfo() = PuzzleDumpCollector::DumpSubLevel(*PuzzleGameMain::PuzzleScene()->CurrentBoard());
  return message;
}

}  // namespace

Puzzle::PuzzleGameMainInfo PuzzleDumpCollector::DumpMainInfo() {
  Puzzle::PuzzleGameMainInfo info;
  info.set_uuid(CleanUtf8(Tessel::Construct::UserInfoManager::Instance()->Info.UserName));
  info.set_levelid(PuzzleGameMain::Instance()->Level->Data()->Name());
  info.set_startseed(PuzzleGameMain::GameStatistics()->GameMainInfo.StartSeed);
  Log::Info(info.levelid());
  return info;
}

Puzzle::PuzzleGameInfo PuzzleDumpCollector::DumpSubLevel(PuzzleBoard& board, Puzzle::PuzzleGameInfo* reuseInfo) {
  Puzzle::PuzzleGameInfo info;
  info.set_width(board.Width);
  info.set_height(board.Height);
  for (PuzzleBlockInstance* block : board.ActiveBlocks()) *info.add_activeblocks() = DumpBlock(*block);
  DumpToTargets(*info.mutable_lefttargets(), PuzzleGameMain::PuzzleScene()->GetTargets());
  DumpMovesAndRandomState(info);
  if (reuseInfo) *reuseInfo = info;
  return info;
}

Puzzle::PuzzleGameFullInfo PuzzleDumpCollector::DumpFullInfo() {
  Puzzle::PuzzleGameFullInfo info;
  DumpMovesAndRandomState(info);
  info.set_boardindex(PuzzleGameMain::PuzzleScene()->CurrentBoardIndex());
  for (PuzzleBoard* board : PuzzleGameMain::PuzzleScene()->Boards()) {
    Puzzle::BoardInfo& saved = *info.add_boards();
    saved.set_index(info.boards_size() - 1);
    for (PuzzleBlockInstance* block : board->Blocks()) *saved.add_blocks() = DumpBlock(*block);
    saved.set_subregionindex(board->CurrentSubRegion());
    for (int index = 0; index < board->GetSubRegionCount(); ++index) {
      Puzzle::SubRegionInfo& region = *saved.add_subregions();
      region.set_index(index);
      DumpToTargets(*region.mutable_lefttargets(), board->GetSubRegionTargets(index));
    }
  }
  return info;
}

Puzzle::PuzzleGameMessage PuzzleDumpCollector::CreateBoardIdleMessage() {
  return CreateBoardMessage(Puzzle::BOARD_IDLE);
}

Puzzle::PuzzleGameMessage PuzzleDumpCollector::CreateGameEndMessage(bool isWin) {
  return CreateBoardMessage(isWin ? Puzzle::GAME_WIN : Puzzle::GAME_FAIL);
}

Puzzle::BlockInfo PuzzleDumpCollector::DumpBlock(PuzzleBlockInstance& block) {
  Puzzle::BlockInfo info;
  info.set_index(block.Index);
  info.set_isvalid(!block.InvalidBlock);
  info.set_nodetypevalue(ParseToProtoInt(NodeType::None, NodeValue::None));
  if (PuzzleNodeInstance* node = block.StayingNode) {
    info.set_nodetypevalue(ParseToProtoInt(node->Type, node->Value));
    auto* slices = dynamic_cast<PuzzleSubSnowMan*>(node);
    info.set_nodehitpoint(slices ? slices->GetSubHitPoint() : node->HitPoint());
    info.set_nodestate(!node->IsInState(NodeStateId::Idle) && !node->IsInState(NodeStateId::Init));
  }
  info.set_grassstate(block.PuzzleStatuses.Contains(PopableElementType::Grass));
  info.set_chainstate(LifeOf(block, PopableElementType::Chain));
  info.set_icestate(LifeOf(block, PopableElementType::Ice));
  info.set_wallpaperstate(block.IsWallPaperStayingBlock());
  if (block.PuzzleStatuses.Contains(PopableElementType::Hidden)) {
    info.set_hiddenicestate(block.BlockGroupID + 1);
    Log::Info("hidden {}", block.BlockGroupID);
  }
  return info;
}

int PuzzleDumpCollector::ParseToProtoInt(NodeType type, NodeValue value) {
  return static_cast<int>(type) << 4 | (static_cast<int>(value) + 1);
}

void PuzzleDumpCollector::ParseToNodeValueType(int packed, NodeType& type, NodeValue& value) {
  type = static_cast<NodeType>(packed >> 4);
  value = static_cast<NodeValue>((packed & 15) - 1);
}

std::vector<PopableElementConfig> PuzzleDumpCollector::RecoverBlockStatus(const Puzzle::BlockInfo& info) {
  std::vector<PopableElementConfig> layers;
  if (info.grassstate() == 1) layers.push_back({PopableElementType::Grass, 1});
  if (info.chainstate() > 0) layers.push_back({PopableElementType::Chain, info.chainstate()});
  if (info.icestate() > 0) layers.push_back({PopableElementType::Ice, info.icestate()});
  if (info.hiddenicestate() != 0) layers.push_back({PopableElementType::Hidden, info.hiddenicestate() - 1});
  if (info.wallpaperstate() > 0) layers.push_back({PopableElementType::WallPaper, 1});
  return layers;
}

std::optional<NodeKey> PuzzleDumpCollector::RecoverNode(const Puzzle::BlockInfo& info) {
  NodeType type;
  NodeValue value;
  ParseToNodeValueType(info.nodetypevalue(), type, value);
  if (type == NodeType::None) return std::nullopt;
  NodeKey key(NodeInitProp(type, value, info.nodehitpoint()));
  key.Force = true;
  return key;
}

std::vector<LevelData::LevelTarget> PuzzleDumpCollector::RecoverTargets(const Puzzle::SubRegionInfo& info) {
  std::vector<LevelData::LevelTarget> targets;
  for (const auto& target : info.lefttargets())
    targets.push_back({static_cast<GameTargetType>(target.targettype()), target.targetcount()});
  return targets;
}
