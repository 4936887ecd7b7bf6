#pragma once

class ActivityCurrencyInfoSheet;
class ConstructActDataBase;
namespace engine {
class Sprite;
}

/// The tokens of one live event: their item, and a count that lies in the event's own data.
class ActivityTokenBase : public Tracked {
 public:
  ActivityTokenBase(std::string activityId, Shared<ConstructActDataBase> data);
  PROPERTY int CurrencyId() const;
  int GetTokenValue() const;
  // Both keep to the limit, save the event and tell the home's bars.
  void SetTokenValue(int value);
  void AddTokenValue(int value);
  /// Tells the bars only.
  void RefreshTokenValue();
  /// None when it cannot be loaded.
  Asset<Sprite> GetTokenIcon() const;
  void LoadTokenIcon();
  void LoadTokenIconFromTokenId(int tokenId);

  Callback<bool()> Condition;  // whether the bars may show it now
  Callback<void()> OnTokenIconButtonClick;

 private:
  PROPERTY Shared<const ::ActivityCurrencyInfoSheet> ActivityCurrencyInfoSheet() const;
  void TestMaxLimit();

  std::string _activityId;
  Shared<ConstructActDataBase> _data;
  Asset<Sprite> _tokenIcon;
  int _maxLimit = 0;  // 0 or less: none
  int _currencyId = 0;
};
