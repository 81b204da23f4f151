#pragma once
#include <string>

#include "Classes/lib/game.h"
#include "Classes/lib/property.h"

class QZHttpRequest;

/// A server's answer in plain text, as managers read it. They may also make one of their own.
class QZNetWorkResponse final : public Object {
 public:
  bool init(bool result = false, std::string tag = {}, std::string data = {}) {
    setResult(result);
    setTag(std::move(tag));
    setData(std::move(data));
    return true;
  }

  QZ_PROPERTY(bool, getResult, setResult);              ///< whether there was an answer
  QZ_PROPERTY(std::string, getTag, setTag);             ///< the request's
  QZ_PROPERTY(std::string, getData, setData);           ///< empty when it couldn't be read
  QZ_PROPERTY(long, getResponseCode, setResponseCode);  ///< of HTTP; 0 = none came
  QZ_PROPERTY(Ref<Object>, getExtraUserData, setExtraUserData);
  QZ_PROPERTY(Ref<QZHttpRequest>, getRequest, setRequest);  ///< null when made by hand
};
