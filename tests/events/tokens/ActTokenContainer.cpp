#include "events/tokens/ActTokenContainer.h"

#include "events/courtyard/ConstructActDataBase.h"
#include "player/Player.h"

namespace {

class TokenTest : public PlayerTest {
 protected:
  void SetUp() override {
    PlayerTest::SetUp();
    Sheet("Activity/ActivityCurrencyInfo", "CurrencyID,ActivityId,MaxLimit", "50102,Act_A,500\n50103,Act_B,0");
    Install();
    Restart();
    Bars().OnTokenChanged = [this] { ++changes; };
    Bars().OnTokenValueChanged = [this] { ++counts; };
  }
  static ActTokenContainer& Bars() { return *ActTokenContainer::Instance(); }
  /// Creates a token that the home scene may show while `*mayShow` is true.
  std::unique_ptr<ActivityTokenBase> Token(const std::string& activityId, bool* mayShow) const {
    auto token = std::make_unique<ActivityTokenBase>(activityId, std::make_shared<ConstructActDataBase>());
    token->Condition = [mayShow] { return *mayShow; };
    return token;
  }

  int changes = 0, counts = 0;
};

TEST_F(TokenTest, TokenCountIsCappedByConfiguredLimit) {
  bool mayShow = true;
  for (auto [activity, item, most] : {std::tuple{"Act_A", 50102, 500}, {"Act_B", 50103, 700}, {"Act_C", 0, 700}}) {
    auto token = Token(activity, &mayShow);
    EXPECT_EQ(token->CurrencyId(), item);
    token->SetTokenValue(480);
    token->AddTokenValue(50);
    EXPECT_EQ(token->GetTokenValue(), std::min(most, 530));
    token->SetTokenValue(700);
    EXPECT_EQ(token->GetTokenValue(), most);
  }
}

TEST_F(TokenTest, NextTokenCarrierWaitsUntilCurrentOneIsHidden) {
  bool first = true, second = false;
  auto a = Token("Act_A", &first), b = Token("Act_B", &second);
  Bars().SetCurrentTokenCarrier(a.get());
  Bars().SetCurrentTokenCarrier(b.get());
  EXPECT_EQ(Bars().CurrentTokenCarrier()->CurrencyId(), 50102);
  b->SetTokenValue(4);
  EXPECT_EQ(counts, 0);

  second = true, changes = 0;
  Bars().TestCondition();
  EXPECT_EQ(changes, 0);
  first = false;
  Bars().TestCondition();
  EXPECT_EQ(changes, 1);
  EXPECT_EQ(Bars().GetTokenValue(), 4);
  b->AddTokenValue(1);
  EXPECT_EQ(counts, 1);
}

TEST_F(TokenTest, DestroyedTokenCarrierNotifiesBarsOnce) {
  bool mayShow = true;
  auto token = Token("Act_A", &mayShow);
  Bars().SetCurrentTokenCarrier(token.get());
  changes = 0;
  token.reset();
  EXPECT_EQ(Bars().GetTokenValue(), 0);
  Bars().TokenButtonClick();
  Bars().TestCondition();
  Bars().TestCondition();
  EXPECT_EQ(changes, 1);
}

}  // namespace
