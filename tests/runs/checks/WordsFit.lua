-- Checks that each text on every panel is translated and fits.
require("tests.runs.lib.gallery").Walk(function() end)
