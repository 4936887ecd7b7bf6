// An old wind tower stands behind Wanda's house. The event sleeps.
Lobby
  scene lobby_tower_first
    block
    meet middle Ansel Fenn
    Fenn: Have you heard? There are letters for the wind tower! | شنیدی؟ واسه بادگیر نامه اومده!
    Ansel think: But nobody lives there. It hasn't even got floors. | ولی کسی اون‌جا نیست. طبقه هم نداره که!
    Fenn shrug: Then build some. I'm not carrying these back. | خب طبقه بساز. من این‌ها رو برنمی‌گردونم.
  scene lobby_tower_again
    block
    meet middle Ansel Fenn
    Fenn: They say the wind tower is growing again. | می‌گن بادگیر دوباره قد می‌کشه.
    Ansel cheer: Then up we go! | پس بریم بالا!
