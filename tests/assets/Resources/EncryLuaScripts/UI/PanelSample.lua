-- Sample panel. Types a text letter by letter. A tap makes it faster, and a swipe to the left starts again.
local PanelSample = Class(Panel)

function PanelSample:OnEnterStart()
  local ui = self.ui
  self.typist = ui.Text_Line:Object():Get(EffectText_ShowCharOneByOne)
  self:Click(ui.Button_Hurry, function() self.typist:ShowFaster() end)
  ui.Swipe:Get(SwipeGestureRect).OnSwipeToLeft:Add(function() self:Type() end)
  ui.Image_Gold:Object():Child("_Icon"):Get(Image):SetSprite(ui.psp.icon)
  self:Fill(ui.Image_Slider, ui.pc.rise:At(ui.pd.share))
  if ui.pb.counts then ui.Text_Number:Object():Get(GrowingNumber):AddTo(ui.pi.prize) end
  self:Type()
end

function PanelSample:Type() self.typist:ShowString(Translate(self.ui.ps.line)) end

return PanelSample
