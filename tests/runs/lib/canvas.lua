-- Helpers for scripts that show images on a canvas: local canvas = require("tests.runs.lib.canvas")
local canvas = {}

function canvas.Place(object, x, y, width, height)
  local area = object:Get(Rectangle)
  area:SetAnchoredPosition(Vector2(x, y))
  if width then area:SetSizeDelta(Vector2(width, height)) end
  return object
end

-- Shows an image, in its original size unless width and height are given. Returns the object and its
-- Image.
function canvas.Image(parent, path, x, y, width, height, mode)
  local object = SceneObject.Make(path, parent)
  local picture = object:Add(Image)
  picture:SetSprite(Resources.Load(Sprite, path))
  picture:SetMode(mode or 0)
  if not width then picture:SetNativeSize() end
  return canvas.Place(object, x, y, width, height), picture
end

return canvas
