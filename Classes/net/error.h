#pragma once
#include <json/value.h>

#include <string>

#include "Classes/lib/game.h"
#include "Classes/lib/property.h"

class QZError;
struct RequestType;

/// The button that the player has tapped in an error alert. 1: OK, which usually sends the request again. 2: cancel or
/// close.
class QZAnaphaseHandleOption {
 public:
  explicit QZAnaphaseHandleOption(int option) : getOption_(option) {}
  QZ_PROPERTY(int, getOption, setOption);
};

/// Interface for handling errors of requests. `prophase…` functions are called at once, `anaphase…` functions after the
/// player has closed the error's alert. If the function for all errors returns true, the one for the error's type isn't
/// called.
class QZErrorHandler : public virtual Watchable {
 public:
  virtual bool prophaseHandleAllError(const QZError*) { return false; }
  virtual void prophaseHandleLinkError(const QZError*) {}
  virtual void prophaseHandleTransponseError(const QZError*) {}
  virtual void prophaseHandleActionError(const QZError*) {}
  virtual void prophaseHandleDataError(const QZError*) {}

  virtual bool anaphaseHandleAllError(QZAnaphaseHandleOption, const QZError*) { return false; }
  virtual void anaphaseHandleLinkError(QZAnaphaseHandleOption, const QZError*) {}
  virtual void anaphaseHandleTransponseError(QZAnaphaseHandleOption, const QZError*) {}
  virtual void anaphaseHandleActionError(QZAnaphaseHandleOption, const QZError*) {}
  virtual void anaphaseHandleDataError(QZAnaphaseHandleOption, const QZError*) {}
};

/// An error of a request, with the message for the player.
class QZError final : public Object {
 public:
  enum ERROR_TYPE : int {
    ERROR_LINK,        ///< no reply, or one with an HTTP error
    ERROR_TRANSPONSE,  ///< unreadable reply
    ERROR_ACTION,      ///< the server has refused the request
    ERROR_DATA         ///< the reply lacks required fields
  };

  bool init(ERROR_TYPE type, std::string tag, std::string description);

  QZ_PROPERTY(std::string, getErrorTag, setErrorTag);
  QZ_PROPERTY(std::string, getDesc, setDesc);
  QZ_PROPERTY(ERROR_TYPE, getErrorType, setErrorType);
  QZ_PROPERTY(int, getActionErrorCode, setActionErrorCode);  ///< the reply's "code"
  QZ_PROPERTY(int, getResultCode, setResultCode);            ///< shown after the message in alerts, unless 0
  QZ_PROPERTY(Ref<Object>, getUserData, setUserData);        ///< user data of the request
  QZ_PROPERTY(const RequestType*, getRow, setRow);           ///< row of the request, or null
  QZ_PROPERTY(Json::Value, getErrorData, setErrorData);      ///< the reply

  /// Shows the message as a tip, unless this error was shown before: its manager and the waiting board may both call
  /// this.
  void showOnce() const;
  /// Marks the error as shown, after the player has read another message about it.
  void markRead() const { read_ = true; }

  void toBeHandledByHandler(QZErrorHandler* handler) const;
  void anaphaseHandledByHandler(QZAnaphaseHandleOption option, QZErrorHandler* handler) const;
  /// Passes the player's choice to `handler`, or without one to all handlers of the error's tag.
  void anaphaseHandle(QZAnaphaseHandleOption option, QZErrorHandler* handler = nullptr) const;

 private:
  mutable bool read_ = false;
};
