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

const Look& LookOf(const SublineConstructTheme& theme, const std::string& activityId) {
  const Look& look = Find(&Look::activityId, activityId);
  if (look.activityId.empty()) theme.DoOutOfRange(activityId);
  return look;
}

}  // namespace

bool SublineConstructTheme::CanEnableAct(const std::string& id) {
  return !Find(&Look::activityId, id).activityId.empty();
}

bool SublineConstructTheme::TryGetActIdFromItemId(int itemId, std::string& id) {
  id = Find(&Look::lifeItem, itemId).activityId;
  return !id.empty();
}

std::vector<std::string> SublineConstructTheme::InGameSublineConstructActId() {
  std::vector<std::string> ids;
  for (const Look& look : Looks) ids.push_back(look.activityId);
  return ids;
}

Table<int, std::string> SublineConstructTheme::ActIdLifeItemIdMapper() {
  Table<int, std::string> ids;
  for (const Look& look : Looks) ids.Set(look.lifeItem, look.activityId);
  return ids;
}

Ref<SublineConstructAct> SublineConstructTheme::GetOneAlive() {
  for (const Look& look : Looks)
    if (auto event = ActivityManager::Instance()->GetActivity<SublineConstructAct>(look.activityId);
        event && event->IsOpen())
      return event;
  return nullptr;
}

std::string SublineConstructTheme::GetMainActPanel() const { return LookOf(*this, _activityId).main; }
std::string SublineConstructTheme::GetLifeBuyPanel() const { return LookOf(*this, _activityId).lifeBuy; }
std::string SublineConstructTheme::GetPreviewPanel() const { return LookOf(*this, _activityId).preview; }
std::string SublineConstructTheme::GetGuidePanel() const { return LookOf(*this, _activityId).guide; }
