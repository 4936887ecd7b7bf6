require("tests.runs.lib.run").Speak("EN")
require("tests.runs.checks.WordsFit")
