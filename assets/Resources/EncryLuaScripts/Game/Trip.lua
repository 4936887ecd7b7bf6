-- The drive to the sea: the ways to its map, and into its levels.
Trip = { Id = "Act_HawaiiTrip", Scene = "HawaiiTripActivityScene" }

-- Events are made anew after a server's save.
function Trip.Event() return HawaiiTripManager.Instance end

function Trip.Visit() UIEzSceneSwitcher.Instance:LoadScene(Trip.Scene) end

-- Without water he is told when there will be some.
function Trip.Play()
  local event = Trip.Event()
  local level = event and event.IsOpen and event:GetCurrentStageLevel() or ""
  if level == "" then return end
  if event.Health < 1 then return UIManager.Instance:Open("PanelTripWater") end
  UIManager.Instance:Open("StartLevel", { InExtraLevel = true, ExtraLevel = level, SpecialTitle = event.LevelTitle, FromActivity = Trip.Id, FromScene = Trip.Scene })
end

-- Three drops, named `Drop1` to `Drop3`.
function Trip.ShowWater(panel, count)
  for at = 1, HawaiiTripManager.MaxHealth do
    panel:Paint(panel.ui["Image_Drop" .. at], at <= count and "Pictures/TripPanels:TripDrop" or "Pictures/TripPanels:TripDropEmpty")
  end
end
