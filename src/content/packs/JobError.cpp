#include "content/packs/JobError.h"

namespace Tessel::Network {

JobError JobError::HttpError(int64_t code, const std::string& message, bool isGet) {
  return {isGet ? EError::HttpGet : EError::HttpHead, code, message};
}

JobError JobError::NetworkError(const std::string& message, bool isGet) {
  return {isGet ? EError::NetworkGet : EError::NetworkHead, 0, message};
}

JobError JobError::DisconnectError(const std::string& message, bool isGet) {
  return {isGet ? EError::DisconnectedGet : EError::DisconnectedHead, 0, message};
}

JobError JobError::OtherError(const std::string& message, EError type) { return {type, 0, message}; }

bool JobError::isHttpError() const { return ErrorType == EError::HttpHead || ErrorType == EError::HttpGet; }

bool JobError::isNetworkError() const {
  return isDisconnected() || ErrorType == EError::NetworkHead || ErrorType == EError::NetworkGet;
}

bool JobError::isDisconnected() const {
  return ErrorType == EError::DisconnectedHead || ErrorType == EError::DisconnectedGet;
}

bool JobError::isOtherError() const { return !isHttpError() && !isNetworkError(); }

}  // namespace Tessel::Network
