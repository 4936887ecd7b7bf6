/*
 * Loads a sheet's rows first and then indexes them on a worker thread, where an exception is
 * logged and turned into a null result.
 */
#include "config/BaseCSVSheet.h"

Task<> BaseCSVSheet::InitDataListAsync() { co_return; }

Task<Shared<BaseCSVSheet>> BaseCSVSheet::LoadCsvSheetV2Async(Shared<BaseCSVSheet> sheet) {
  // An exception thrown while the rows load isn't caught here and reaches the awaiting caller.
  co_await sheet->InitDataListAsync();
  bool indexed = co_await Workers::Run([&] {
    try {
      sheet->InitDictionary();
      sheet->Init();
      return true;
    } catch (const std::exception& error) {
      Log::Error("LoadCSVSheetInSOAsync Gen Dictionary Exception with:{}", error.what());
      return false;
    }
  });
  co_return indexed ? sheet : nullptr;
}

void BaseCSVSheet::LogNotInitialized() const {
  Log::Error("Dictionary Is NOT Initialized In Conf {}", Types::Get(typeid(*this)).name);
}
void BaseCSVSheet::LogMissing(const std::string& key) const {
  Log::Warning("Can NOT Find Value By Key : {} In Conf {}", key, Types::Get(typeid(*this)).name);
}
