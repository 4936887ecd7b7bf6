#include <gtest/gtest.h>

#include "engine/core/types/RegisterTypes.h"

int main(int count, char** arguments) {
  RegisterTypes();
  testing::InitGoogleTest(&count, arguments);
  return RUN_ALL_TESTS();
}
