-- The line below the title. The patch 1.0.1 replaces this script and its words, so that an update can be seen.
function Motto()
  local words, language = GameAssetManager.LoadTextAsset("Motto/Words").Text, TranslateManager.Instance.CurrentLanguagePrefix
  return words:match(language .. " ([^\n]*)") or words:match("EN ([^\n]*)")
end
