/*
 * Takes an error to a handler in two phases, both on the same path. The function for all errors
 * goes first, and if it returns false, a table indexed by the error's type picks the specific one.
 */
#include "Classes/net/error.h"

#include "Classes/lib/app_core.h"

bool QZError::init(ERROR_TYPE type, std::string tag, std::string description) {
  setErrorType(type);
  setErrorTag(std::move(tag));
  setDesc(std::move(description));
  return true;
}

void QZError::showOnce() const {
  // Sets the flag before showing the tip, so a second call does nothing.
  if (!std::exchange(read_, true)) appCore().showTip(getDesc());
}

void QZError::toBeHandledByHandler(QZErrorHandler* handler) const {
  // The order must match `ERROR_TYPE`: `ERROR_ACTION` is 2 and picks the third entry. A new type
  // needs an entry in both tables.
  static constexpr void (QZErrorHandler::*kByType[])(const QZError*) = {
      &QZErrorHandler::prophaseHandleLinkError, &QZErrorHandler::prophaseHandleTransponseError,
      &QZErrorHandler::prophaseHandleActionError, &QZErrorHandler::prophaseHandleDataError};
  const Ref<Object> alive = keepAlive(handler);  // the handler may be purged during the call
  if (!handler->prophaseHandleAllError(this)) (handler->*kByType[getErrorType()])(this);
}

void QZError::anaphaseHandledByHandler(QZAnaphaseHandleOption option, QZErrorHandler* handler) const {
  static constexpr void (QZErrorHandler::*kByType[])(QZAnaphaseHandleOption, const QZError*) = {
      &QZErrorHandler::anaphaseHandleLinkError, &QZErrorHandler::anaphaseHandleTransponseError,
      &QZErrorHandler::anaphaseHandleActionError, &QZErrorHandler::anaphaseHandleDataError};
  const Ref<Object> alive = keepAlive(handler);
  if (!handler->anaphaseHandleAllError(option, this)) (handler->*kByType[getErrorType()])(option, this);
}
