-- Residents must be visible in the scenes of quests in which they have a part, guests only when their part begins. In the
-- finished home, every character must be reachable by a tap at each of its places, not covered by furniture. The bird is
-- skipped, because it sits on top of things.
local run = require("tests.runs.lib.run")
local story = require("tests.runs.lib.story")
run.InstallPacks()
run.WaitForHome()
local home, quests, persons = ConstructManager.Instance, QuestManager.Instance, Tessel.Construct.PersonManager.Instance

story.SkipTo("lobby_d2_table")
ScreenplayManager.Instance:StartScreenplay("lobby_parcels_first")
story.Watch("the postman's news", function() return not story.IsPlaying("lobby_parcels_first") end)
Player():AddStar(story.Quest("lobby_d2_table").StarCount)
quests:StartQuest("lobby_d2_table")
run.WaitForPanel("PanelDecorateSelect")
assert(not persons:GetPerson("Fenn"), "the postman is there before he comes to deliver")
story.Watch("the delivery", function() return quests:IsQuestFinished("lobby_d2_table") end)

story.SkipTo("lobby_d3_newday")
persons:AddAllResidentPerson()
quests:StartQuest("lobby_d3_newday")
run.Seconds(2)
assert(persons:GetPerson("Dog").Alpha > 0.99, "the dog's new bed is empty on his first evening")
story.Watch("the evening", function() return quests:IsQuestFinished("lobby_d3_newday") end)

while quests:HasQuest() do
  if quests:IsDayFinished() then Story.GrantPrizeAndStartNextDay() else story.SkipQuest(story.FindStartableQuest()) end
end
home:ForceReload()

local tapped
Override("Tessel.Construct.Person.OnClick", function(person) tapped = person end)
local count = 0
for _, row in ipairs(ConfManager.Instance:LoadQuestOperationInfoSheet().DataArray) do
  local stands = row.MethodName == "SetPersonResident" and row.PStrings[1] ~= ConstructManager.BirdActor
  for at = 1, stands and #row.PFloats or 0, 2 do
    local person, place = persons:AddPerson(row.PStrings[1]), Vector3(row.PFloats[at], row.PFloats[at + 1], 0)
    person:SetPosition(place)
    person:SetColliderAvailable(true)
    home.CameraCtrl:CameraMoveTo(place, true)
    run.Seconds(0.5)
    local offset = person:Object():Get(Collider):Offset()
    local middle = home:WorldToScreen(place + Vector3(offset.x, offset.y, 0))
    run.Tap(Vector2(middle.x, middle.y))
    run.OptionalShot(("%s-%d"):format(row.PStrings[1], at // 2 + 1))
    assert(tapped == person, ("%s is hidden at %.1f, %.1f"):format(row.PStrings[1], place.x, place.y))
    count, tapped = count + 1, nil
  end
end
assert(count > 0)
