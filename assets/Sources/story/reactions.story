// Of the conditions that hold, only the first is tried.
reaction SuccessWithPayMoney 50
  scene
    Ansel faces us
    Ansel cheer: A star is a star! The house thanks you. | ستاره، ستاره است! خانه از تو ممنون است.
reaction SuccessWithPayCoin 40
  scene
    Ansel faces us
    Ansel nod: Coins well spent. Just don't tell Nana. | سکه‌ها فدای سرت. فقط به ننه نگو.
  scene
    Ansel faces us
    Ansel laugh: A little push, and over the line! | یک هُلِ کوچک دادیم و رد شد!
reaction SuccessLastMove 70
  scene
    Ansel faces us
    Ansel surprised: On the very last move! My poor heart! | با حرکتِ آخر! قلبم آمد توی دهنم!
  scene
    Ansel faces us
    Ansel laugh: We planned it that way. Didn't we? | از اول نقشه‌مان همین بود. مگر نه؟
reaction GetManyCoins 50
  scene
    Ansel faces us
    Ansel cheer: All those coins! Hide them from the bird. | چقدر سکه! از پرنده قایمشان کن.
  scene
    Ansel faces us
    Ansel clap: We'll need a bigger piggy bank! | باید یک قلکِ بزرگ‌تر بخریم!
reaction HasAmountMoves 60
  scene
    Ansel faces us
    Ansel surprised: Back already? The tea hasn't even brewed! | به این زودی؟ هنوز چای دم نکشیده!
  scene
    Ansel faces us
    Ansel clap: With moves to spare! Teach me how. | حرکت هم زیاد آوردی! به من هم یاد بده.
reaction ContinousSuccess 35
  scene
    Ansel faces us
    Ansel cheer: Another one! I'd better burn some wild rue for you. | باز هم بردی! بروم برایت اسفند دود کنم.
  scene
    Ansel faces us
    Ansel laugh: The whole town is talking about you. | همهٔ شهر دارند از تو حرف می‌زنند.
reaction Success 20
  scene
    Ansel faces us
    Ansel clap: Well played! One more star for the house. | دست‌مریزاد! یک ستارهٔ دیگر برای خانه.
  scene
    Ansel faces us
    Ansel cheer: A star! I know just where it goes. | ستاره! خوب می‌دانم کجا خرجش کنیم.
  scene
    Ansel faces us
    Ansel nod: Nana says "not bad". That's her highest praise. | ننه گفت «بد نبود». از این بالاتر تعریف ندارد.
reaction Almost 60
  scene
    Ansel faces us
    Ansel sad: So close! It was a hair's breadth. | آخ! یک مو مانده بود.
  scene
    Ansel faces us
    Ansel nod: Nearly! Next time it's ours. | چیزی نمانده بود! دفعهٔ بعد مالِ ماست.
reaction OutofLife 80
  scene
    Ansel faces us
    Ansel nod: Time for a glass of tea. Hearts grow back. | وقتِ یک استکان چای است. جان‌ها خودشان برمی‌گردند.
reaction ContinousFail 50
  scene
    Ansel faces us
    Ansel think: That one's stubborn. But I'm Nana's grandson. | این یکی لجباز است. ولی من هم نوهٔ ننه‌ام.
  scene
    Ansel faces us
    Ansel nod: With patience, sour grapes turn into halva. | گر صبر کنی، ز غوره حلوا سازی.
reaction Fail 25
  scene
    Ansel faces us
    Ansel shrug: Never mind. The house has waited ten years. | فدای سرت. این خانه ده سال صبر کرده.
  scene
    Ansel faces us
    Ansel nod: That was only the warm-up. | این فقط دست‌گرمی بود.
