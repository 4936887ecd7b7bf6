-- The built-in agent plays levels, and prints the result of each play and the share of wins per level:
--   ./play --no-draw --offline --data DIR --run tests/runs/Agent.lua -- levels=1-20 seeds=1-200
-- The same level and seed always give the same play. Options:
--   levels=1-5,9,Journey  numbers or names; default: TestConfig.csv, or else level 1
--   seeds=1-200           default: TestConfig.csv, or else a seed from the clock
--   moves=99     replaces each level's move limit
--   strong       plays well: makes special pieces first
--   hasty        plays like a person in a hurry; the levels' move limits are based on this style
--   aimless      swaps any match, and sometimes triggers a special piece; help after lost levels is based on this style
--   weak         never triggers a single special piece; this is the default
--   failures=3   plays as if the player had already lost the level this often, with the help that the game then gives
--   check        checks the board for errors after every turn
--   soak         after a win, also plays the bonus for the remaining moves
--   drawn        shows the level and its panels
--   boards       prints the board before every move
--   record       saves each play as DUMP_RECORD_n.zip in the data folder
--   replay=7     replays that record; needs the same moves= and failures=
--   remote       sends the moves over a socket; plays are then not deterministic
--   port=8886    the socket's port
--   outside      another program makes the moves at that port
--   log          keeps the log switched on
local agent = require("tests.runs.lib.agent")

local words = require("tests.runs.lib.words").ReadArguments(
  "levels= seeds= moves= failures= replay= port= strong hasty aimless weak check soak drawn boards record remote outside log")

-- Converts "1-3,Journey" to { 1, 2, 3, "Journey" }.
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
  -- Printed before the play, so that it is known which play has crashed.
  print(("play %s seed %d"):format(play.level, play.seed))
  local result = agent.Play(play)
  print(("%s with %d of %d moves left, %d steps, %d matches, targets left %s"):format(
    result.won and "won" or "lost", result.movesLeft, result.limit, result.steps, result.matches, result.targetsLeft))
  return result
end

local function PlayAll(level, seeds)
  local movesLeft = {} -- the number of moves left in each won play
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
  Play(agent.ReplayOptions(words.replay))
else
  local summary = {}
  for _, level in ipairs(Listed(words.levels or config.TestLevelName ~= "" and config.TestLevelName or 1)) do
    summary[#summary + 1] = PlayAll(level, Listed(words.seeds or config.RandomSeed))
  end
  print(table.concat(summary, "\n"))
end
