#include "services/ads/AdHelper.h"

void AdHelper::ReportEvent(const std::string&, const std::vector<std::pair<std::string, std::string>>&) {}

void AdHelper::CreateRole(const std::string& role) { ReportEvent("ad_createrole", {{"event_value", role}}); }
