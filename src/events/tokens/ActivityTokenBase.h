#pragma once

class ActivityCurrencyInfoSheet;
class ConstructActDataBase;
namespace engine {
class Sprite;
}

/// The tokens of a live event: their item, and their number, which is stored in the event's own data.
class ActivityTokenBase : public Tracked {
 public:
  ActivityTokenBase(std::string activityId, Shared<ConstructActDataBase> data);
  PROPERTY int CurrencyId() const;
  int GetTokenValue() const;
  // Both functions limit the number of tokens to the maximum, save the event, and update the counter in the home scene.
  void SetTokenValue(int value);
  void AddTokenValue(int value);
  /// Only updates the counter in the home scene.
  void RefreshTokenValue();
  /// Returns null if the icon can't be loaded.
  Asset<Sprite> GetTokenIcon() const;
  void LoadTokenIcon();
  void LoadTokenIconFromTokenId(int tokenId);

  Callback<bool()> Condition;  // returns true if the home scene can show the tokens now
  Callback<void()> OnTokenIconButtonClick;

 private:
  PROPERTY Shared<const ::ActivityCurrencyInfoSheet> ActivityCurrencyInfoSheet() const;
  /// Reduces the number of tokens to the maximum.
  void TestMaxLimit();

  std::string _activityId;
  Shared<ConstructActDataBase> _data;
  Asset<Sprite> _tokenIcon;
  int _maxLimit = 0;  // 0 or less: no maximum
  int _currencyId = 0;
};
