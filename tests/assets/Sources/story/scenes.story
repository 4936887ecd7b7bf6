// The scenes of live events that sleep in this edition.
Lobby
  // The league of fireworks.
  scene lobby_league_first
    block
    meet middle Ansel Fenn
    Fenn: Have you heard? The whole town is setting off fireworks from the roofs! | شنیدی؟ همهٔ شهر دارن از پشت‌بوم فشفشه هوا می‌کنن!
    Ansel cheer: Then we need rockets. Lots of them! | پس ما هم فشفشه می‌خوایم. یه عالمه!
  scene lobby_league_again
    block
    meet middle Ansel Fenn
    Fenn: New week, new fireworks. The neighbours are up there already! | هفتهٔ جدید، آتیش‌بازیِ جدید. همسایه‌ها از الان اون بالان!
    Ansel laugh: And I've only just washed the soot off. | منم که تازه دوده‌ها رو شسته بودم.
  scene lobby_league_qualified
    block
    hold PanelDayOverBonus2
    meet middle Ansel Fenn
    Fenn: They've kept you a place on the roof! | والا روی پشت‌بوم برات جا نگه داشتن!
    Ansel cheer: Hold the ladder, I'm coming up! | نردبون رو بگیر که اومدم بالا!
  scene lobby_league_over
    block
    hold PanelDayOverBonus2
    meet middle Ansel Rilla
    Rilla shrug: Quiet. Finally. | ساکت شد. بالاخره.
    Ansel laugh: Until next week! | تا هفتهٔ بعد!
