-- For runs that leave the game to the hand, and change nothing else of it: local hand = require("tests.runs.lib.hand")
local hand = {}

-- This edition speaks Persian, but has its texts in "EN" too.
function hand.Speak(language)
  Override("TranslateManager.CurrentLanguage", function() return LanguageCode[language] end)
  ConfManager.Instance:LoadTextTranslateInfoSheet():SwitchToCurDic(false)
  TranslateManager.Instance:InitCurrentLanguageMats()
end

-- The end of a run that only leads somewhere. Without a window nobody could go on.
function hand.Leave()
  if not ServiceCard.CanOpen() then return print("From here on it is played by hand, which needs a window") end
  while true do coroutine.yield(Seconds(60)) end
end

return hand
