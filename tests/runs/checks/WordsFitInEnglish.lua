require("tests.runs.lib.run").SetLanguage("EN")
require("tests.runs.checks.WordsFit")
