#pragma once
#include <string>

#include "Classes/lib/game.h"
#include "Classes/lib/property.h"

class QZHttpRequest;

/// A decrypted reply, as managers receive it. Managers can also create one themselves.
class QZNetWorkResponse final : public Object {
 public:
  bool init(bool result = false, std::string tag = {}, std::string data = {}) {
    setResult(result);
    setTag(std::move(tag));
    setData(std::move(data));
    return true;
  }

  QZ_PROPERTY(bool, getResult, setResult);              ///< whether a reply without an HTTP error has come
  QZ_PROPERTY(std::string, getTag, setTag);             ///< tag of the request
  QZ_PROPERTY(std::string, getData, setData);           ///< the decrypted body; empty if it couldn't be decrypted
  QZ_PROPERTY(long, getResponseCode, setResponseCode);  ///< HTTP status; 0 without a reply
  QZ_PROPERTY(Ref<Object>, getExtraUserData, setExtraUserData);
  QZ_PROPERTY(Ref<QZHttpRequest>, getRequest, setRequest);  ///< null if a manager has created the reply
};
