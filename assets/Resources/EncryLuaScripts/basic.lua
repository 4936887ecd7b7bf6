-- Runs while the script host wakes, before updates, sheets and the player's data: so it only defines.
require("Core.Class")
require("Core.EventManager")
require("Core.Panel")
require("Core.UIManager")
require("Core.Scenes")
