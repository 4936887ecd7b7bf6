#include "shop/platform/ToolHelper.h"

namespace Tessel::Vesmer {

std::optional<ToolHelper::DeviceInfo> ToolHelper::GetDeviceInfoStats() { return std::nullopt; }
std::string ToolHelper::GetDeviceModel() { return sUnknown; }
std::string ToolHelper::GetDeviceOS() { return sUnknown; }
std::string ToolHelper::GetDeviceType() { return ""; }
std::string ToolHelper::GetCountry() { return "CN"; }
std::string ToolHelper::GetGameId() { return "120"; }
std::string ToolHelper::GetOpId() { return "1234"; }
std::string ToolHelper::GetOpGameId() { return "5678"; }

void VesmerTools::ShowLogout() {}

}  // namespace Tessel::Vesmer
