-- Functions that all scripts use.

-- Creates a class. Create an instance with setmetatable({}, class).
function Class(base)
  local class = setmetatable({}, { __index = base })
  class.__index = class
  return class
end

-- Message handler for xpcall: reports the error while its call stack still exists, so that the report contains the stack.
local function Report(failure)
  Tessel.Lua.LuaManager.RunGuarded(function() error(failure, 0) end)
  return Report
end

-- Calls f(...). An error in f is logged and reported, and the caller goes on. Returns true if there was no error. Allocates
-- no memory unless there is an error.
function Guarded(f, ...)
  local fine, failure = xpcall(f, Report, ...)
  if not fine and failure ~= Report then Report(failure) end -- the handler itself failed, for example after a stack overflow
  return fine
end

-- Returns true if `thing` is not nil. Otherwise returns false, and logs an error with the line that passed `thing` to
-- the calling function. Use this for callbacks and names that are stored and used later. Without this check, the error
-- would only appear later, and wouldn't show where the missing or misspelt name comes from.
function CheckNotNil(thing)
  local AskersCaller = 5 -- error level: skips xpcall, Guarded, CheckNotNil and its caller
  return thing and true or Guarded(error, "this names nothing", AskersCaller)
end

-- Tables from C++ inherit from the table of globals, so data.type would be a function instead of nil. This function
-- removes the inheritance, and returns `data`.
function RemoveInheritedGlobals(data)
  local behind = data and getmetatable(data)
  return behind and behind.__index == _G and setmetatable(data, nil) or data
end

function Player() return Tessel.Construct.UserInfoManager.Instance end

-- Returns the text with this id in the player's language. The other arguments replace "{0}", "{1}" and so on. Labels
-- convert the digits 0 to 9 to the digits of the language.
function Translate(textId, ...)
  local values = { ... }
  return (TranslateManager.Instance:Translate(textId):gsub("{([0-9])}", function(place) return values[place + 1] end))
end

-- Returns the id of one of several versions of a text; `turn` is a number that selects the version. The first version
-- has the id textId. The others have the same id with 2, 3 and so on at the end.
function TextVariantId(textId, turn)
  local sheet, count = ConfManager.Instance:LoadTextTranslateInfoSheet(), 1
  while sheet:GetTextTranslateInfoData(textId .. count + 1) do count = count + 1 end
  local number = turn % count + 1
  return number > 1 and textId .. number or textId
end

-- Returns the direction in which rows are laid out: -1 (to the left) for languages that are written from right to left,
-- otherwise 1.
function ReadingDirection() return TranslateManager.CurrentLanguage == LanguageCode.FA and -1 or 1 end

-- Returns for how many seconds a text that disappears by itself must be shown, so that slow readers (130 words a
-- minute) can finish it. Long words take longer.
function ReadingTime(text)
  local _, words = text:gsub("%S+", "")
  return 1 + math.max(words * 60 / 130, utf8.len(text) * 0.08)
end

-- `name` is an event of Streaming/Sounds/sounds.json or a value of WwiseAudioManager.EventType.
function PlaySound(name)
  local audio, type = WwiseAudioManager.Instance, WwiseAudioManager.EventType[name]
  if type then audio:PostEvent(type) else audio:SendAudioEvent(name) end
end

function MoveTowards(value, goal, step)
  return value < goal and math.min(goal, value + step) or math.max(goal, value - step)
end
