-- The line below the title, now in gold.
function Motto()
  local words, language = GameAssetManager.LoadTextAsset("Motto/Words").Text, TranslateManager.Instance.CurrentLanguagePrefix
  return "<color=#ffe08a>" .. (words:match(language .. " ([^\n]*)") or words:match("EN ([^\n]*)")) .. "</color>"
end
