#pragma once
#include <json/value.h>

#include <string>

#include "Classes/lib/game.h"
#include "Classes/lib/property.h"

class QZError;
struct RequestType;

/// The player's answer to an error alert: 1 is OK, mostly "send it again", 2 is not.
class QZAnaphaseHandleOption {
 public:
  explicit QZAnaphaseHandleOption(int option) : getOption_(option) {}
  QZ_PROPERTY(int, getOption, setOption);
};

/// Told of the errors of its requests: at once, and again when the player has closed the error's alert.
/// Who answers true to "all" isn't asked by type.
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

/// What went wrong with a request, and what the player reads of it.
class QZError final : public Object {
 public:
  enum ERROR_TYPE : int {
    ERROR_LINK,        ///< no answer
    ERROR_TRANSPONSE,  ///< one that can't be read
    ERROR_ACTION,      ///< the server refused
    ERROR_DATA         ///< the answer lacks what it must have
  };

  bool init(ERROR_TYPE type, std::string tag, std::string description);

  QZ_PROPERTY(std::string, getErrorTag, setErrorTag);
  QZ_PROPERTY(std::string, getDesc, setDesc);
  QZ_PROPERTY(ERROR_TYPE, getErrorType, setErrorType);
  QZ_PROPERTY(int, getActionErrorCode, setActionErrorCode);  ///< the reply's "code"
  QZ_PROPERTY(int, getResultCode, setResultCode);            ///< shown with the text unless 0
  QZ_PROPERTY(Ref<Object>, getUserData, setUserData);        ///< the request's
  QZ_PROPERTY(const RequestType*, getRow, setRow);           ///< the request's, if it has one
  QZ_PROPERTY(Json::Value, getErrorData, setErrorData);      ///< the reply

  /// The player reads of it, but only once: its manager and the board that waits may both want to tell him.
  void showOnce() const;
  /// He has read of it in other words.
  void markRead() const { read_ = true; }

  void toBeHandledByHandler(QZErrorHandler* handler) const;
  void anaphaseHandledByHandler(QZAnaphaseHandleOption option, QZErrorHandler* handler) const;
  /// Without a handler, by all of its tag.
  void anaphaseHandle(QZAnaphaseHandleOption option, QZErrorHandler* handler = nullptr) const;

 private:
  mutable bool read_ = false;
};
