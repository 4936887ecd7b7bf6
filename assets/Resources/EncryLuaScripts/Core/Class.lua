-- What every script stands on.

-- An instance is setmetatable({}, class).
function Class(base)
  local class = setmetatable({}, { __index = base })
  class.__index = class
  return class
end

-- As a handler it runs where the error was raised, so the border still sees the way there.
local function Report(failure)
  Tessel.Lua.LuaManager.RunGuarded(function() error(failure, 0) end)
  return Report
end

-- An error is logged and reported, and the caller goes on. Gives whether there was none. Without one it takes no memory.
function Guarded(f, ...)
  local fine, failure = xpcall(f, Report, ...)
  if not fine and failure ~= Report then Report(failure) end -- the handler had no stack left
  return fine
end

-- For what is called or asked for later: by then a misspelt one could only tell who needs it. The log names the line that
-- hands it over, to the function that asks here. The player misses what it would do, and nothing else.
function IsThere(thing)
  local AskersCaller = 5 -- behind xpcall, Guarded, this and the asker
  return thing and true or Guarded(error, "this names nothing", AskersCaller)
end

-- Tables of compiled code have the globals behind them, where data.type would never be nil.
function WithoutGlobals(data)
  local behind = data and getmetatable(data)
  return behind and behind.__index == _G and setmetatable(data, nil) or data
end

function Player() return Tessel.Construct.UserInfoManager.Instance end

-- The text of an id, with "{0}", "{1}" and so on filled. Labels show digits as the language writes them.
function Translate(textId, ...)
  local values = { ... }
  return (TranslateManager.Instance:Translate(textId):gsub("{([0-9])}", function(place) return values[place + 1] end))
end

-- What is said often has further texts, with a number from 2 behind the id: another one each turn.
function OneOf(textId, turn)
  local sheet, count = ConfManager.Instance:LoadTextTranslateInfoSheet(), 1
  while sheet:GetTextTranslateInfoData(textId .. count + 1) do count = count + 1 end
  local number = turn % count + 1
  return number > 1 and textId .. number or textId
end

-- Where the next thing stands in a row: at -1, to the left, where the language runs leftwards, or at 1.
function Onwards() return TranslateManager.CurrentLanguage == LanguageCode.FA and -1 or 1 end

-- By the name of an event in Streaming/Sounds/sounds.json, or of a WwiseAudioManager.EventType.
function PlaySound(name)
  local audio, type = WwiseAudioManager.Instance, WwiseAudioManager.EventType[name]
  if type then audio:PostEvent(type) else audio:SendAudioEvent(name) end
end

function MoveTowards(value, goal, step)
  return value < goal and math.min(goal, value + step) or math.max(goal, value - step)
end
