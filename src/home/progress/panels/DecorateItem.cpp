#include "home/progress/panels/DecorateItem.h"

#include "content/GameAssetManager.h"
#include "engine/files/text/Text.h"
#include "engine/motion/skeletons/SkeletonImage.h"
#include "engine/ui/Image.h"
#include "engine/ui/TextGraphic.h"
#include "home/progress/panels/DecorateItemGroup.h"
#include "home/scene/ConstructDataManager.h"
#include "home/scene/facilities/ConstructSpriteManager.h"
#include "services/audio/WwiseAudioManager.h"

void DecorateItem::InitData(Shared<const RepairBaseInfoExData> row, Ref<DecorateItemGroup> group, bool inScreenplay) {
  isInScreenplay = inScreenplay;
  ItemGroup = group;
  group->AddItem(this);
  SetData(row);
}

void DecorateItem::SetData(Shared<const RepairBaseInfoExData> row) {
  data = row;
  isPaid = Record() && Record()->IsPaid(data->DecStyle);
  InitUI();
}

Shared<const RepairBaseInfoExData> DecorateItem::GetDecData() const { return data; }

Ref<RepairData> DecorateItem::Record() const {
  return ConstructDataManager::Instance()->RepairDataHolder().GetRepairData(data->RepairId, false);
}

void DecorateItem::InitUI() {
  Object()->SetName(data->DecStyle);
  GoldNumTxt->SetText(ToText(data->DecCost));
  ConstructSpriteManager::LoadTexture(DecorateIcon, "Texture/RepairIcon/" + data->IconPrefix + data->DecStyle);
  DecorateSourceNode->SetActive(!data->FromActId.empty());
  if (!data->FromActId.empty())
    DecorateSource->SetSprite(GameAssetManager::LoadSprite("DecSourceIcon/source_" + data->FromActId));
  SetSelected(selected, true);
  OnItemClickedDel.Add({this, &DecorateItem::OnItemClickedHandle});
}

void DecorateItem::SetSelected(bool select, bool force) {
  if (select) ItemGroup->SetSelect(this);
  if (std::exchange(selected, select) != select || force) RefreshUI();
}

void DecorateItem::RefreshUI() {
  GoldNode->SetActive(!isPaid && selected && !isInScreenplay);
  Label->Object()->SetActive(!isPaid);
  SelectNode->SetActive(selected);
  UnselectNode->SetActive(!selected);
}

void DecorateItem::OnItemClicked() { OnItemClickedDel.Raise(); }

void DecorateItem::OnItemClickedHandle() {
  SetSelected(true, false);
  WwiseAudioManager::Instance()->PostEvent(WwiseAudioManager::EventType::ClickBuilding);
}

void DecorateItem::PlayTearLabelAnim() {
  Label->Object()->SetActive(true);
  Label->Play("idle", false);
  Label->Play("sibiaoqian", false);
}

void DecorateItem::Clean() {
  for (Ref<SceneObject> badge : {GoldNode, Label->Object(), DecorateSourceNode}) badge->SetActive(false);
  OnItemClickedDel.Remove({this, &DecorateItem::OnItemClickedHandle});
}
