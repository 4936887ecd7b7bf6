-- Events by name. Listeners are called synchronously, in the order in which they were added. An error in one listener
-- doesn't stop the others.
EventManager = {}

local listeners = {} -- a list is never changed, only replaced, so that a listener can add others during a dispatch

local function Listens(listener) return not listener.removed and not (listener.owner and IsNull(listener.owner)) end

-- `owner` is an optional scene object: the listener is removed when the owner is destroyed. Returns the argument for
-- RemoveListener.
function EventManager.AddListener(name, f, owner)
  if not CheckNotNil(f) then return {} end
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
