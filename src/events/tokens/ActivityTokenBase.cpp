#include "events/tokens/ActivityTokenBase.h"

#include "config/ConfManager.h"
#include "config/sheets/events/ActivityCurrencyInfoSheet.h"
#include "config/sheets/items/ItemBaseInfoSheet.h"
#include "content/GameAssetManager.h"
#include "events/ActivityEntityBase.h"
#include "events/ActivityManager.h"
#include "events/courtyard/ConstructActDataBase.h"
#include "events/tokens/ActTokenContainer.h"
#include "player/Lists.h"

ActivityTokenBase::ActivityTokenBase(std::string activityId, Shared<ConstructActDataBase> data)
    : _activityId(std::move(activityId)), _data(std::move(data)) {
  auto row = ActivityCurrencyInfoSheet()->First([&](const auto& one) { return one.ActivityId == _activityId; });
  if (row) {
    _currencyId = row->CurrencyID;
    _maxLimit = row->MaxLimit;
  }
  LoadTokenIcon();
}

Shared<const ::ActivityCurrencyInfoSheet> ActivityTokenBase::ActivityCurrencyInfoSheet() const {
  return ConfManager::Instance()->LoadActivityCurrencyInfoSheet();
}

int ActivityTokenBase::CurrencyId() const { return _currencyId; }
int ActivityTokenBase::GetTokenValue() const { return _data->TokenCoin; }

void ActivityTokenBase::SetTokenValue(int value) {
  _data->TokenCoin = value;
  TestMaxLimit();
  if (auto owner = ActivityManager::Instance()->GetActivityEntity(_activityId)) owner->SaveData();
  RefreshTokenValue();
}

void ActivityTokenBase::AddTokenValue(int value) { SetTokenValue(QuantityAfterChange(_data->TokenCoin, value)); }

void ActivityTokenBase::TestMaxLimit() {
  if (_maxLimit > 0) _data->TokenCoin = std::min(_data->TokenCoin, _maxLimit);
}

void ActivityTokenBase::RefreshTokenValue() { ActTokenContainer::Instance()->TryUpdateTokenValue(*this); }

Asset<Sprite> ActivityTokenBase::GetTokenIcon() const { return _tokenIcon; }
void ActivityTokenBase::LoadTokenIcon() { LoadTokenIconFromTokenId(_currencyId); }

void ActivityTokenBase::LoadTokenIconFromTokenId(int tokenId) {
  auto item = ConfManager::Instance()->LoadItemBaseInfoSheet()->GetItemBaseInfoData(tokenId);
  _tokenIcon = item && !item->Icon.empty() ? GameAssetManager::LoadSprite("UIIcons/" + item->Icon) : nullptr;
}
