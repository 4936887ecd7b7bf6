#pragma once

struct HotUpdateConstant {
  PROPERTY static std::string VERSION_FILE_PATH();
};
