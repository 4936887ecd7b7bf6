-- The line below the title.
function Motto()
  local words, language = GameAssetManager.LoadTextAsset("Motto/Words").Text, TranslateManager.Instance.CurrentLanguagePrefix
  return words:match(language .. " ([^\n]*)") or words:match("EN ([^\n]*)")
end
