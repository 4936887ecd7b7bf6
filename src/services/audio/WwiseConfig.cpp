#include "services/audio/WwiseConfig.h"

#include "engine/files/text/Text.h"
#include "services/audio/WwiseAudioManager.h"

const Table<WwiseConfig::BankName, std::string>& WwiseConfig::PackageInRemote() {
  static const auto packages = [] {
    Table<BankName, std::string> table;
    for (int number = 0; number < static_cast<int>(BankName::Count); ++number) {
      const auto bank = static_cast<BankName>(number);
      table.Add(bank, bank == BankName::Global ? "" : ToText(bank));
    }
    return table;
  }();
  return packages;
}

void WwiseConfig::TryLoadIt(BankName bank) {
  if (auto audio = WwiseAudioManager::Instance()) audio->TryToLoadBank(bank);
}

void WwiseConfig::TryUnLoadIt(BankName bank) {
  if (auto audio = WwiseAudioManager::Instance()) audio->TryToUnloadBank(bank);
}
