// The coins that the player gets in the bonus round after a win, and their flight to the counter.
#include "puzzle/play/bonus/LastBonusHelper.h"
#include "config/ConfManager.h"
#include "config/sheets/KeyValueInfoSheet.h"
#include "content/scripts/LuaManager.h"
#include "engine/motion/tweens/Tweens.h"
#include "framework/timers/FrameTimer.h"
#include "home/scene/ConstructManager.h"
#include "puzzle/elements/settings/PowerConfiguration.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/nodes/NodeFactory.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/play/panels/LevelInspectorManager.h"
#include "puzzle/play/run/LevelResult.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "puzzle/view/CurveUtility.h"
#include "puzzle/view/Looks.h"
#include "puzzle/view/board/GamePuzzleBlock.h"
#include "puzzle/view/board/GamePuzzleScene.h"
#include "puzzle/view/effects/GamePuzzleEffect.h"

namespace {

constexpr float Jitter = 0.2f;
constexpr float CoinRest = 0.15f;  // seconds that a coin stays on the counter before it disappears
constexpr int PathPoints = 10;

const Table<NodeType, std::string> CoinKeys = {{NodeType::Cross, LastBonusHelper::PLANE_GOLD_BONUS},
                                               {NodeType::H1, LastBonusHelper::PLANE_GOLD_BONUS},
                                               {NodeType::V1, LastBonusHelper::PLANE_GOLD_BONUS},
                                               {NodeType::Area3, LastBonusHelper::BOMB_GOLD_BONUS},
                                               {NodeType::All, LastBonusHelper::RAINBOWGOLDBONUS}};

int& RewardCoin() { return ConstructManager::Instance()->PuzzleResult().RewardCoin; }

}  // namespace

Shared<const KeyValueInfoSheet> LastBonusHelper::KeyValueData() {
  return ConfManager::Instance()->LoadKeyValueInfoSheet();
}

int LastBonusHelper::GetCoinCount(NodeType type) {
  const std::string* key = CoinKeys.Find(type);
  return key ? KeyValueData()->GetIntOrDefault(*key) : 0;
}

void LastBonusHelper::AddLevelSuccessGoldBonus() {
  RewardCoin() += PuzzleGameMain::Instance()->Level->LevelRawData->Coin;
}

void LastBonusHelper::OnItemPop(const LastBonusItemPopEvent& e) { AddItemCoin(e); }

void LastBonusHelper::AddItemCoin(const LastBonusItemPopEvent& e) {
  RewardCoin() += GetCoinCount(e.type);
  if (PuzzleGameMain::Instance()->State() == GameState::LastBonus) LevelResult::EstimateFinalResult().Store();
  GameMain::GamePuzzleScene()->UpdateBonusCoin(RewardCoin(), GameMain::Instance()->coinChangeTime);
}

void LastBonusHelper::AddGuessCoin() {
  const LevelData::DropProp* item = NodeFactory::GetRandomProp(PowerConfiguration::Instance()->TransformItems);
  if (!item) return;
  sLastBonusItemPopEvent.type = item->Prop.Type;
  AddItemCoin(sLastBonusItemPopEvent);
  PuzzleGameMain::GameStatistics()->OnNodeMerged(item->Prop.Type);
}

void LastBonusHelper::PlayLastBonusCoinAnimation(PuzzleBlockInstance* bi) {
  Ref<LevelInspectorManager> bars = LevelInspectorManager::Instance();
  if (!bars || !bi || !bi->StayingNode) return;
  for (int coin = GetCoinCount(bi->StayingNode->Type); coin > 0; --coin)
    OfLevel().FlyCoin(bi->SceneBlock->GetTransform()->Position(), bars->LastBonusCoinEndPos->Position());
}

void LastBonusHelper::FlyCoin(Vector3 from, Vector3 to) {
  Ref<SceneObject> coin = GamePuzzleEffect::PlayEffect(LASTBONUS_FLY_COIN, from, 0);
  if (!coin) return;
  _effects.push_back(coin);

  const PowerConfiguration& look = *PowerConfiguration::Instance();
  float rise = (Vector2(to - from).Normalized().y + 1) / 2 + Random::Float(-Jitter, Jitter);
  Vector3 bow((from.x + to.x) / 2, (from.y + to.y) / 2 + rise * look.CoinControlDis, from.z);
  float seconds = look.CoinFlyTime + Random::Float(-Jitter, Jitter);
  if (coin->ChildCount() == 1) {
    coin->Child(0)->GetTransform()->SetLocalScale({0, 0, look.CoinInitialScale});
    tweens::ScaleTo(coin->Child(0), look.CoinEndScale, seconds).Eased(look.CoinScaleCurve);
  }
  tweens::FollowPath(coin, CurveUtility::GetBezierPoints({from, bow, to}, PathPoints), seconds)
      .Eased(look.CoinMoveCurve)
      .WhenComplete([self = Ref(this), coin] {
        Tessel::Lua::LuaManager::FireLuaEvent("evtCoinCollectLightDisplay");
        MarlowFramework::FrameTimer::Start(CoinRest, [self, coin] {
          if (self) self->RemoveArrivedCoin(coin);
        });
      });
}

void LastBonusHelper::RemoveArrivedCoin(Ref<SceneObject> coin) {
  if (std::erase(_effects, coin) == 0) return;  // the bonus was skipped, and the coin is already gone
  Looks::Sound(WwiseAudioManager::EventType::lastBonusGoldCollect);
  GameMain::UnloadObject(coin);
}

void LastBonusHelper::RemoveFlyingCoins() {
  for (const Ref<SceneObject>& coin : std::exchange(_effects, {})) {
    if (!coin) continue;
    tweens::StopOf(coin);
    if (coin->ChildCount() == 1) tweens::StopOf(coin->Child(0));
    GameMain::UnloadObject(coin);
  }
}
