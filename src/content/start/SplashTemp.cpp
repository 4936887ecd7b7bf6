#include "content/start/SplashTemp.h"

#include "engine/motion/tweens/Tweens.h"
#include "framework/MarlowEventManager.h"

using MarlowFramework::MarlowEventManager;
using Tessel::Vesmer::LoginHelper;

void SplashTemp::OnFirstFrame() {
  Log::Info("[SplashTemp] LoginScene Start");
  MarlowEventManager::Listen(this, &SplashTemp::LoginEndResult);
  LoginHelper::Login();
}

void SplashTemp::LoginEndResult(const LoginHelper::LoginEndEvent&) { Scenes::Load("LoginScene"); }

void SplashTemp::ShowInitFailedDialog() {
  InitFailed->SetActive(true);
  InitFailed->GetTransform()->SetLocalScale({0.01f, 0.01f, 0.01f});
  tweens::ScaleTo(InitFailed, 1, 0.25f);
}

void SplashTemp::InitFailedCallback() { Application::Quit(0); }
