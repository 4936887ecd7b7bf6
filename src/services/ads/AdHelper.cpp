#include "services/ads/AdHelper.h"

void AdHelper::ReportEvent(const std::string&, const std::vector<std::pair<std::string, std::string>>&) {}
