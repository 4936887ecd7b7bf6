#pragma once
#include <filesystem>
#include <fstream>

#include "config/LuaScriptCrypto.h"
#include "engine/Engine.h"
#include "engine/files/assets/Resources.h"

/// Tests with a package that contains small config sheets (CSV files).
class SheetsTest : public EngineTest {
 protected:
  void WriteBytesToPackage(const std::string& path, const Bytes& bytes) const {
    std::filesystem::path file = folder + "/package/resources/" + path + ".bytes";
    bool isNew = !std::filesystem::exists(file);
    std::filesystem::create_directories(file.parent_path());
    std::ofstream(file, std::ios::binary).write(reinterpret_cast<const char*>(bytes.data()), std::ssize(bytes));
    if (isNew) Resources::Start();
  }
  void WriteToPackage(const std::string& path, std::string_view text) const {
    WriteBytesToPackage(path, LuaScriptCrypto::Encrypt({text.begin(), text.end()}));
  }
};
