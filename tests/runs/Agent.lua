-- The built-in agent plays levels:
--   ./play --no-draw --offline --data DIR --run tests/runs/Agent.lua -- levels=1-20 seeds=1-200
-- levels=1-5,9,Journey  seeds=1-200   else what TestConfig.csv says, else level 1 and a seed from the clock
-- moves=99     in place of each level's limit
-- strong       plays well: makes special pieces first
-- hasty        plays as a hasty person does, by whom the move limits are set
-- aimless      presses any match, and now and then a special piece: by this one the help for who keeps losing is set
-- weak         never sets off a special piece that lies alone; so it plays without a word, too
-- failures=3   as a player who has lost so often, and gets the help for it
-- check        tests the board after every turn
-- soak         goes on through the last bonus
-- drawn        on drawn views and with the panels
-- boards       prints the board before every move
-- record       leaves DUMP_RECORD_n.zip of each play with the player's data
-- replay=7     plays that record again; give it the same moves= and failures=
-- remote       over the socket, where no two plays are alike; port=8886; outside: somebody else listens there
-- log          leaves the log on
local agent = require("tests.runs.lib.agent")

local words = require("tests.runs.lib.words").Read(
  "levels= seeds= moves= failures= replay= port= strong hasty aimless weak check soak drawn boards record remote outside log")

-- "1-3,Journey" gives 1, 2, 3, "Journey".
local function Listed(text)
  local list = {}
  for part in tostring(text):gmatch("[^,]+") do
    local first, last = part:match("^(%d+)%-(%d+)$")
    for number = tonumber(first or 1), tonumber(last or 0) do list[#list + 1] = number end
    if not first then list[#list + 1] = math.tointeger(part) or part end
  end
  return list
end

local function PrintBoard(game, scene)
  print(("%d moves left for %s\n%s"):format(game.Level.LeftStep, game:GetTargetLeft(), scene.CurrentBoard:ToString()))
end

local function Play(play)
  play.moves = words.moves or PuzzleDumperConfig.Force99Move and 99 or nil
  play.record, play.remote, play.onRest = words.record, words.remote, words.boards and PrintBoard
  print(("play %s seed %d"):format(play.level, play.seed)) -- a crash leaves no other trace
  local result = agent.Play(play)
  print(("%s with %d of %d moves left, %d steps, %d matches, targets left %s"):format(
    result.won and "won" or "lost", result.movesLeft, result.limit, result.steps, result.matches, result.targetsLeft))
  return result
end

local function PlayAll(level, seeds)
  local movesLeft = {} -- of the wins
  for _, seed in ipairs(seeds) do
    local result = Play({ level = level, seed = seed })
    if result.won then movesLeft[#movesLeft + 1] = result.movesLeft end
  end
  table.sort(movesLeft)
  return ("level %s: %.0f%% won, median of moves left %s"):format(
    level, 100 * #movesLeft / #seeds, movesLeft[(#movesLeft + 1) // 2] or "-")
end

agent.Begin(words)
local config = PuzzleDumperConfig
config.Load()
if words.port then config.ServerPort = words.port end
if words.outside then config.AutoSimServer = false end

if words.replay then
  Play(agent.Recorded(words.replay))
else
  local summary = {}
  for _, level in ipairs(Listed(words.levels or config.TestLevelName ~= "" and config.TestLevelName or 1)) do
    summary[#summary + 1] = PlayAll(level, Listed(words.seeds or config.RandomSeed))
  end
  print(table.concat(summary, "\n"))
end
