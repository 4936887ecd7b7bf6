#include "framework/utilities/SystemUtility.h"

void SystemUtility::EnableScreenSleep() { Application::SetScreenSleep(Application::SystemSleep); }

void SystemUtility::DisableScreenSleep() { Application::SetScreenSleep(Application::NeverSleep); }

void SystemUtility::Set30FPS() { Application::SetTargetFrameRate(30); }

void SystemUtility::Set60FPS() { Application::SetTargetFrameRate(50); }
