#pragma once
#include <json/value.h>

#include <random>

/// The same with one value, anywhere in it, that isn't what it should be.
inline Json::Value damaged(Json::Value whole, std::minstd_rand& dice) {
  const auto below = [&](size_t limit) { return static_cast<size_t>(dice()) % limit; };
  Json::Value* place = &whole;
  while (place->size() > 0 && (place == &whole || below(5) > 0)) {
    if (place->isObject())
      place = &(*place)[place->getMemberNames()[below(place->size())]];
    else
      place = &(*place)[static_cast<Json::ArrayIndex>(below(place->size()))];
  }
  const Json::Value odd[] = {Json::nullValue,
                             Json::arrayValue,
                             Json::objectValue,
                             true,
                             "",
                             "?",
                             "-1",
                             -1,
                             0,
                             7,
                             Json::Int64(1) << 40,
                             Json::UInt64(-1),
                             1e300,
                             .5};
  *place = odd[below(std::size(odd))];
  return whole;
}
