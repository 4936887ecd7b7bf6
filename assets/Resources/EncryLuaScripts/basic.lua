-- Runs when the script system starts, before updates, config sheets and the player's data are loaded. So these files
-- may only define functions and classes.
require("Core.Class")
require("Core.EventManager")
require("Core.Panel")
require("Core.UIManager")
require("Core.Scenes")
