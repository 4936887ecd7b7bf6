#pragma once

namespace Tessel::Network {

/// Analytics reports contain these numbers, so don't change them.
enum class EError {
  None,
  DisconnectedHead,
  DisconnectedGet,
  HttpHead,
  NetworkHead,
  HttpGet,
  NetworkGet,
  FileLength,
  FileMD5,
  HeadFileInfo,
  Data,
  NoWifi,
  Other
};

/// The reason why a download has stopped.
class JobError {
 public:
  /// `isGet` is true for the download itself, and false for the HEAD request before it.
  static JobError HttpError(int64_t code, const std::string& message, bool isGet);
  static JobError NetworkError(const std::string& message, bool isGet);
  static JobError DisconnectError(const std::string& message, bool isGet);
  static JobError OtherError(const std::string& message, EError type = EError::Other);

  PROPERTY bool isHttpError() const;
  PROPERTY bool isNetworkError() const;
  PROPERTY bool isDisconnected() const;
  /// True for errors that come neither from HTTP nor from the network, such as a wrong digest or a full disk.
  PROPERTY bool isOtherError() const;

  EError ErrorType = EError::None;
  int64_t HttpCode = 0;
  std::string ErrorMsg;
};

}  // namespace Tessel::Network
