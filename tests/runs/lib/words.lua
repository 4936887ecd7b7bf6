-- Reads the command-line arguments after "--":
--   local words = require("tests.runs.lib.words").ReadArguments("SEED=1 to= alone")
local words = {}

local function Value(text) return math.tointeger(text) or tonumber(text) or text end

local function IsGiven(word)
  for _, given in ipairs(arg) do
    if given == word then return true end
  end
  return false
end
-- Every script accepts the argument "shots", which makes it save screenshots.
words.Shots = IsGiven("shots")

-- Returns the index of the value in the list, or 0 if the list doesn't contain it.
local function IndexOf(list, wanted)
  for index, one in ipairs(list) do
    if one == wanted then return index end
  end
  return 0
end

-- Returns the command-line arguments after "--" as a table. `known` lists the arguments that the script accepts. Any
-- other argument is an error, because the script would ignore it. The forms of arguments in `known`:
--   NAME       a positional argument, or NAME=value. With a default (SEED=1) it must have the default's type
--   name=      only as name=value, with an optional default
--   name       an optional argument; true if given
--   ...        any number of further arguments, as [1], [2], …
function words.ReadArguments(known)
  words.AreRead = true
  local read, places, named, takesMore = {}, {}, { shots = true }, false
  for word in known:gmatch("%S+") do
    local name, equals, default = word:match("^([%w.]+)(=?)(.*)$")
    if default ~= "" then read[name] = Value(default) end
    if name == "..." then takesMore = true
    elseif name:find("^%u") then table.insert(places, name)
    else named[name .. equals] = true end
  end
  for _, given in ipairs(arg) do
    local name, value = given:match("^(%w+)=(.*)$")
    local at = not name and 1 or IndexOf(places, name)
    local place = places[at]
    value = Value(value or given)
    if named[given] then read[given] = true
    elseif name and named[name .. "="] then read[name] = value
    elseif place and (read[place] == nil or type(read[place]) == type(value)) then read[table.remove(places, at)] = value
    elseif takesMore then table.insert(read, given)
    else error(('%s: unknown argument "%s". Possible arguments: %s'):format(arg[0], given, known == "" and "none" or known), 0) end
  end
  return read
end

return words
