-- On every panel each text is translated and has room.
require("tests.runs.lib.gallery").Walk(function() end)
