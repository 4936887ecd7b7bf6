-- The weather in the home scene, which follows the story.
Weather = {}

local Snow = "FX_christmas_snow"
local snowing = false

-- The save only contains the quests of today. So the snow ends when the next day begins.
local function IsSnowDay() return QuestManager.Instance:IsQuestFinished("garden_d2_snow") end

function Weather.UpdateSnowFromStory()
  if IsSnowDay() == snowing then return end
  snowing = not snowing
  local weathers = WeatherSystemContainer.Instance
  if snowing then weathers:AddWeather(Snow, IsSnowDay) else weathers:RemoveWeather(Snow) end
end
