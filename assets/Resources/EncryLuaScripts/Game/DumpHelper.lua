-- What an agent at the remote control asks of the scripts.
DumpHelper = {}

function DumpHelper.RestartScene()
  UIEzSceneSwitcher.Instance:LoadScene("PuzzleGame", function() GameMain.Instance:LeaveScene() end)
end
