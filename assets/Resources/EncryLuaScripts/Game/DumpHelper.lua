-- Called by PuzzleRemoteDumper, the remote control for the board.
DumpHelper = {}

function DumpHelper.RestartScene()
  UIEzSceneSwitcher.Instance:LoadScene("PuzzleGame", function() GameMain.Instance:LeaveScene() end)
end
