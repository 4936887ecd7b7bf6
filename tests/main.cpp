#include <gtest/gtest.h>

#include "engine/core/RegisterTypes.h"

int main(int count, char** arguments) {
  RegisterTypes();
  testing::InitGoogleTest(&count, arguments);
  return RUN_ALL_TESTS();
}
