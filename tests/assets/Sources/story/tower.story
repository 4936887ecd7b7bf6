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

  // The gifts of its floors. An item brings each.
  decoration tower_table  The tea house's table | سفرهٔ چای‌خونه
    look Yalda table
  decoration tower_armchairs  Mended quilts | لحاف‌های وصله‌دار
    look Yalda armchairs
  decoration tower_lamps  Lamps that are on time | چراغ‌های سرِ وقت
    look Yalda lamps
  decoration tower_evening  An evening among neighbours | شب‌نشینیِ همسایه‌ها
    look Yalda armchairs lamps table
Garden
  decoration tower_flowers  Coats for the flowers | پالتوی گل‌ها
    look Yalda flowers
  decoration tower_bench  The scarecrow's hut | کلبهٔ مترسک
    look Hawaii bench
  decoration tower_swing  A hammock that hums | ننوی آوازخون
    look Hawaii swing
  decoration tower_pool  A pool to be painted | حوضِ نقاش
    look Yalda pool
  decoration tower_birds  A tree for pigeons | درختِ کبوترها
    look Yalda tree flowers
  decoration tower_tree  Stars in the tree | ستاره‌های درخت
    look Yalda tree
  decoration tower_corner  A breezy corner | گوشهٔ بادخور
    look Hawaii swing bench
  decoration tower_garden  The wind's own garden | باغچهٔ باد
    look Yalda pool tree flowers
