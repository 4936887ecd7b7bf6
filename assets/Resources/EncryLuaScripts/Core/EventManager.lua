-- Events by name. They are heard at once, in the order of listening; after an error the others still hear.
EventManager = {}

local listeners = {} -- a list is replaced, never changed, so that a dispatch under way is not disturbed

local function Listens(listener) return not listener.removed and not (listener.owner and IsNull(listener.owner)) end

-- With an owner, a scene object, it ends with that. Gives what RemoveListener takes.
function EventManager.AddListener(name, f, owner)
  if not IsThere(f) then return {} end
  local list = {}
  for _, listener in ipairs(listeners[name] or {}) do
    if Listens(listener) then list[#list + 1] = listener end
  end
  list[#list + 1] = { hear = f, owner = owner }
  listeners[name] = list
  return list[#list]
end

function EventManager.RemoveListener(listener) listener.removed = true end

function EventManager.DispatchEventWithData(name, data)
  if not listeners[name] then return end
  for _, listener in ipairs(listeners[name]) do
    if Listens(listener) then Guarded(listener.hear, data) end
  end
end
