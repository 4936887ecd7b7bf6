#include "ui/texts/Countdown.h"

#include "content/Assets.h"
#include "engine/script/Scripts.h"

namespace {

using CountdownTest = AssetsTest;

TEST_F(CountdownTest, IsReadInThePlayersWords) {
  Override("TranslateManager.Translate",
           "function(_, id) return id == 'UI_Common_Days' and '{0} روز' or '{0} ساعت' end");
  const std::pair<const char*, const char*> Shown[] = {
      {"3d", "3 روز"},      {"02d05h", "2 روز"},
      {"1h05m", "1 ساعت"},  {"59m09s", "59:09"},
      {"01h59m", "2 ساعت"}, {"01d15h", "39 ساعت"},
      {"9s", "00:09"},      {"<color=#55123d>قیمت 5، 3d</color> مونده", "<color=#55123d>قیمت 5، 3 روز</color> مونده"},
  };
  for (auto [written, shown] : Shown) EXPECT_EQ(Countdown::InWords(written), shown);
  for (const char* kept : {"Ali 3d", "R2d2", "12:34", "5m", "5h9", "99999999999d", "سلام 3"})
    EXPECT_EQ(Countdown::InWords(kept), std::nullopt) << kept;
}

}  // namespace
