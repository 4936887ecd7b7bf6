-- The road trip to the sea: opens its map and its levels.
Trip = { Id = "Act_HawaiiTrip", Scene = "HawaiiTripActivityScene" }

-- Don't store the result: the events are created again when a save from the server is loaded.
function Trip.Event() return HawaiiTripManager.Instance end

function Trip.OpenMap() UIEzSceneSwitcher.Instance:LoadScene(Trip.Scene) end

-- Starts the next level of the trip. If the car has no water, opens a panel that sells water and shows when the next
-- drop is refilled.
function Trip.Play()
  local event = Trip.Event()
  local level = event and event.IsOpen and event:GetCurrentStageLevel() or ""
  if level == "" then return end
  if event.Health < 1 then return UIManager.Instance:Open("PanelTripWater") end
  UIManager.Instance:Open("StartLevel", { InExtraLevel = true, ExtraLevel = level, SpecialTitle = event.LevelTitle, FromActivity = Trip.Id, FromScene = Trip.Scene })
end

-- Shows how many of the three drops of water are left. The images are named `Drop1` to `Drop3`.
function Trip.ShowWaterLeft(panel, count)
  for at = 1, HawaiiTripManager.MaxHealth do
    panel:Paint(panel.ui["Image_Drop" .. at], at <= count and "Pictures/TripPanels:TripDrop" or "Pictures/TripPanels:TripDropEmpty")
  end
end
