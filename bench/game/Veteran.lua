-- Compares start, save and upload after ten years of play with those of a new player.
local run = require("tests.runs.lib.run")
local meter = require("bench.game.meter")

local Limit = 2

run.WithEvents = true
local start = meter.MeasureStart("ten years")
run.WaitForHome()
local save, packing, upload = meter.MeasureSaving()
local new = {}
for figure in Files.ReadText(Paths.Persistent() .. "/new-player.txt"):gmatch("%S+") do table.insert(new, tonumber(figure)) end

local function Row(what, seconds, newPlayers, limit)
  meter.Row(("%s after ten years, against a new player's"):format(what), seconds / newPlayers, limit, "times",
    ("%.2f ms, not %.2f"):format(seconds * 1000, newPlayers * 1000))
end
Row("start", start, new[1], Limit)
meter.Row("save after ten years", save * 1000, 0.25, "ms", ("a new player's takes %.2f ms"):format(new[2] * 1000))
Row("upload", upload, new[4], Limit)
Row("its packing", packing, new[3])
