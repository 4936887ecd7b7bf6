/*
 * Finds a mail sender by its id through the inherited Find().
 */
#include "config/sheets/player/MailSenderBaseInfoSheet.h"

Shared<const MailSenderBaseInfoData> MailSenderBaseInfoSheet::GetMailSenderBaseInfoData(
    const std::string& SenderId) const {
  return Find(SenderId);
}
