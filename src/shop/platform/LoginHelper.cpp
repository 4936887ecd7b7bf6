#include "shop/platform/LoginHelper.h"

#include "engine/files/text/Date.h"
#include "framework/MarlowEventManager.h"

namespace Tessel::Vesmer {

void LoginHelper::Login() { MarlowFramework::MarlowEventManager::instance()->Raise(LoginEndEvent(false)); }

std::string LoginHelper::getTimeSpan() {
  const auto ticks = static_cast<double>(Clock::UtcTicks() - Date::UtcFromUnix(0).Ticks());
  return std::to_string(std::llrint(ticks / Clock::TicksPerSecond));
}

bool LoginHelper::HasLogout() { return false; }
void LoginHelper::CreateRole() {}
void LoginHelper::EnterGame() {}
void LoginHelper::LevelUp() {}
void LoginHelper::Logout() {}
void LoginHelper::OpenLoginPage() {}
void LoginHelper::OpenHomePage() {}
void LoginHelper::TryExit() {}
void LoginHelper::ExitGame() {}

}  // namespace Tessel::Vesmer
