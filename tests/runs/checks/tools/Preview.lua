-- The preview follows the finger: another figure, his walk frame by frame, and his props.
arg[1] = "shots"
require("tests.runs.Preview")
