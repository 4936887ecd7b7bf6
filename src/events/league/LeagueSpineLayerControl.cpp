#include "events/league/LeagueSpineLayerControl.h"

#include "engine/draw/Drawing.h"
#include "engine/ui/Canvas.h"

void LeagueSpineLayerControl::OnFrame() { Renderer->SetSortingOrder(ParentCanvas->SortingOrder() + 1); }
