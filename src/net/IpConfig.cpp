#include "net/IpConfig.h"

#include "config/ConfManager.h"
#include "config/sheets/KeyValueInfoSheet.h"

std::string IpConfig::CDN_ROOT() {
  return ConfManager::Instance()->LoadKeyValueInfoSheet()->GetString("ReleaseCDNRoot").value_or("");
}
