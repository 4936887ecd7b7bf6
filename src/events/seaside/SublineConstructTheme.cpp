#include "events/seaside/SublineConstructTheme.h"

#include "events/ActivityManager.h"
#include "events/seaside/SublineConstructAct.h"
#include "player/UserInfoManager.h"
#include "ui/panels/PopPanelCSDefine.h"

namespace {

struct Look {
  std::string activityId;
  int lifeItem = 0;
  const char* main = "";
  const char* lifeBuy = "";
  const char* preview = "";
  const char* guide = "";
};

using Panels = PopPanelCSDefine;
const std::vector<Look> Looks{
    {ActivityManager::SUBLINE_CONSTRUCT_HAWAII_2020, Tessel::Construct::UserInfoManager::ItemLifeSublineConstructHawaii,
     Panels::PSublineConstructMainHawaii2020, Panels::PSublineConstructLifeBuyHawaii2020,
     Panels::PSublineConstructPreviewHawaii2020, Panels::PSublineConstructGuideHawaii2020},
};

template <class Value>
const Look& Find(Value Look::* column, const Value& value) {
  static const Look none;
  const auto look = std::ranges::find(Looks, value, column);
  return look == Looks.end() ? none : *look;
}

}  // namespace

bool SublineConstructTheme::CanEnableAct(const std::string& id) {
  return !Find(&Look::activityId, id).activityId.empty();
}

std::optional<std::string> SublineConstructTheme::TryGetActIdFromItemId(int itemId) {
  const Look& look = Find(&Look::lifeItem, itemId);
  return look.activityId.empty() ? std::nullopt : std::optional(look.activityId);
}

Ref<SublineConstructAct> SublineConstructTheme::GetOneAlive() {
  for (const Look& look : Looks)
    if (auto event = ActivityManager::Instance()->GetActivity<SublineConstructAct>(look.activityId);
        event && event->IsOpen())
      return event;
  return nullptr;
}

std::string SublineConstructTheme::GetMainActPanel() const { return Find(&Look::activityId, _activityId).main; }
std::string SublineConstructTheme::GetLifeBuyPanel() const { return Find(&Look::activityId, _activityId).lifeBuy; }
std::string SublineConstructTheme::GetPreviewPanel() const { return Find(&Look::activityId, _activityId).preview; }
std::string SublineConstructTheme::GetGuidePanel() const { return Find(&Look::activityId, _activityId).guide; }
