-- The weather that the story brings to the home.
Weather = {}

local Snow = "FX_christmas_snow"
local snowing = false

-- The record holds only today's quests, so the snow lasts until the next morning.
local function IsSnowDay() return QuestManager.Instance:IsQuestFinished("garden_d2_snow") end

function Weather.FollowStory()
  if IsSnowDay() == snowing then return end
  snowing = not snowing
  local weathers = WeatherSystemContainer.Instance
  if snowing then weathers:AddWeather(Snow, IsSnowDay) else weathers:RemoveWeather(Snow) end
end
