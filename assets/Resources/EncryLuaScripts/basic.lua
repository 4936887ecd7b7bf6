-- Runs when the script system starts, before updates, sheets and the player's data are loaded. So these files may only
-- define things.
require("Core.Class")
require("Core.EventManager")
require("Core.Panel")
require("Core.UIManager")
require("Core.Scenes")
