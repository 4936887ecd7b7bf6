-- Checks that each text on every panel is translated and fits.
require("tests.runs.lib.gallery").CheckAllPanels(function() end)
