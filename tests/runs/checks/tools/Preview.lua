-- The preview of characters reacts to touches: chooses a character, its animations and
-- its props.
arg[1] = "shots"
require("tests.runs.Preview")
