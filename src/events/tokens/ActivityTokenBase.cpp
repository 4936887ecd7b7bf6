#include "events/tokens/ActivityTokenBase.h"

#include "engine/draw/pictures/Sprite.h"
#include "events/courtyard/ConstructActDataBase.h"

// TODO: its row, icon and limit
ActivityTokenBase::ActivityTokenBase(std::string activityId, Shared<ConstructActDataBase> data)
    : _activityId(std::move(activityId)), _data(std::move(data)) {}

int ActivityTokenBase::CurrencyId() const { return _currencyId; }
int ActivityTokenBase::GetTokenValue() const { return _data->TokenCoin; }
void ActivityTokenBase::SetTokenValue(int value) { _data->TokenCoin = value; }
void ActivityTokenBase::AddTokenValue(int value) { SetTokenValue(_data->TokenCoin + value); }
void ActivityTokenBase::RefreshTokenValue() {}
Asset<Sprite> ActivityTokenBase::GetTokenIcon() const { return _tokenIcon; }
void ActivityTokenBase::LoadTokenIcon() { LoadTokenIconFromTokenId(_currencyId); }
void ActivityTokenBase::LoadTokenIconFromTokenId(int) {}
void ActivityTokenBase::TestMaxLimit() {}
void ActivityTokenBase::Save() {}
