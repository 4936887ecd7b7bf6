-- The pause menu of a level: continue, restart or give up.
local PanelLevelQuit = Class(Panel)

function PanelLevelQuit:OnEnterStart()
  local ui = self.ui
  local costsLife, lives = LevelSource.LeavingCostsLife(), LevelSource.Of(GameLevelManager.LevelFromActivity):GetLifeLossTexts()
  self:Show(ui.Text_Title, Levels.title)
  self:ShowText(ui.Text_Warning, costsLife and lives.Costs or lives.Free)
  self:Paint(ui.Image_Heart, costsLife and lives.Broken or lives.Whole)
  self:ShowText(ui.Button_Resume, "UI_Common_Continue")
  self:ShowText(ui.Button_Again, "UI_Level_Restart")
  self:ShowText(ui.Button_Quit, "UI_Level_Quit")
  self:Click(ui.Button_Settings, function() self:OpenSubPopPanel("PanelSettings") end)
  self:Click(ui.Button_Resume, self.Close)
  self:Click(ui.Button_Again, self.RestartLevel)
  self:Click(ui.Button_Quit, self.Quit)
end

-- Returns true if the level is over. Pieces that were still moving can decide it while the menu is open.
local function IsLevelOver()
  local game = PuzzleGameMain.Instance
  return game and (game:IsGameEnd() or PuzzleGameMain.PuzzleScene:IsWon())
end

function PanelLevelQuit:Update()
  if IsLevelOver() then self:Close() end
end

-- Returns true if the level can end now. At the first press a live event may refuse that, to show what the player would
-- lose. It isn't asked again, because it would always refuse.
function PanelLevelQuit:CloseIfAllowed()
  local asked = self.asked
  self.asked = true
  if not (asked or self.ui.Transform_TransTips:Object():Get(LevelQuitTipHost):TryClose()) then return false end
  self:Close()
  return not IsLevelOver()
end

-- Closes the settings as well: the player may have opened them from this menu when the level ends.
function PanelLevelQuit:OnClosing() UIManager.ClosePanelStatic("PanelSettings") end

function PanelLevelQuit:RestartLevel()
  if self:CloseIfAllowed() then PuzzleGameMain.Instance:ForceEndGame(false, true) end
end

function PanelLevelQuit:Quit()
  if not self:CloseIfAllowed() then return end
  PuzzleGameMain.Instance:ForceEndGame(true, false)
  Levels.Leave()
end

return PanelLevelQuit
