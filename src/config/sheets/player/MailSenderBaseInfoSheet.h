/*
 * Declares the row of a mail sender and the sheet that indexes these rows by SenderId. The
 * constructor passes the path of the table to the base class.
 */
#pragma once
#include "config/RowSheet.h"

class MailSenderBaseInfoData : public TamberUtils::CSVData {
 public:
  std::string SenderId;
  std::string Name;
  std::string Icon;
};

/// The characters that send mail to the player.
class MailSenderBaseInfoSheet : public KeyedSheet<MailSenderBaseInfoData, &MailSenderBaseInfoData::SenderId> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Person/MailSenderBaseInfo";
  MailSenderBaseInfoSheet() : KeyedSheet(CONFIG_PATH, 4) {}

  Shared<const MailSenderBaseInfoData> GetMailSenderBaseInfoData(const std::string& SenderId) const;
};
