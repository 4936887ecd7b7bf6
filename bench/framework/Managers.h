#pragma once
#include "framework/SimpleSingleton.h"
#include "framework/Singleton.h"

namespace Bench {

class SceneManager : public MarlowFramework::Singleton<SceneManager> {
 public:
  int count = 0;
};
class PlainManager : public SimpleSingleton<PlainManager> {
 public:
  int count = 0;
};

}  // namespace Bench
