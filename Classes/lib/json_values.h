#pragma once
#include <tuple>
#include <vector>

#include "Classes/lib/cooked_num.h"
#include "Classes/lib/json.h"
#include "engine/core/geometry.h"

// Conversion between JSON and each type that a member of a record may have.

/// A list of errors in external data, each with its position: ".sec[1].name: must be a text".
struct Problems : std::vector<std::string> {
  bool unknownKeys = false;  ///< whether unknown keys count as errors: tools find typing errors this way

  /// Adds the position to all errors from index `first` on.
  void locate(size_t first, const std::string& place);
};

/// Reads null or a missing member as 0, false or an empty list. A missing text or record is an error.
template <class M>
void readValue(const Json::Value& from, M& into, Problems& problems);
template <class M>
Json::Value writeValue(const M& value);

/// Return the members of a value that is stored as a list. A list of such values may also be flat: [[1, 2], [3, 4]] or
/// [1, 2, 3, 4]. Classes of the game have a method `parts()` instead.
inline auto partsOf(engine::Point& point) { return std::tie(point.x, point.y); }
inline auto partsOf(engine::Rect& rect) {
  return std::tie(rect.origin.x, rect.origin.y, rect.size.width, rect.size.height);
}
template <class A, class B>
auto partsOf(std::pair<A, B>& pair) {
  return std::tie(pair.first, pair.second);
}
template <class M>
requires requires(M& value) { value.parts(); }
auto partsOf(M& value) { return value.parts(); }

namespace json_values {

template <class M>
struct Plain {
  using type = M;
};
template <class T>
struct Plain<QZCookedNum<T>> {
  using type = T;
};
template <class M>
using Number = typename Plain<M>::type;

template <class M>
concept IsNumber = std::is_arithmetic_v<Number<M>> || std::is_enum_v<M>;
template <class M>
concept IsRecord = requires {
  M::fields();
};
template <class M>
concept HasParts = requires(M& value) {
  partsOf(value);
};
template <class M>
concept HasKeys = requires {
  typename M::key_type;
};
template <class M>
concept IsMap = HasKeys<M> && requires {
  typename M::mapped_type;
};

/// Returns true also for booleans, null, and texts that are a number.
bool isNumber(const Json::Value& value);
/// Returns true for lists and null. Adds an error for anything else.
bool isList(const Json::Value& value, Problems& problems);

template <class M>
void readElement(const Json::Value& list, Json::ArrayIndex i, M& into, Problems& problems) {
  const size_t before = problems.size();
  readValue(list[i], into, problems);
  if (problems.size() > before) problems.locate(before, "[" + std::to_string(i) + "]");
}

template <class M>
void readParts(const Json::Value& list, Json::ArrayIndex from, M& into, Problems& problems) {
  std::apply([&](auto&... part) { (readElement(list, from++, part, problems), ...); }, partsOf(into));
}

template <class M>
void readList(const Json::Value& from, M& into, Problems& problems) {
  using Element = typename M::value_type;
  into.clear();
  if (!isList(from, problems)) return;
  if constexpr (HasParts<Element>) {
    if (from.size() && !from[0].isArray() && !from[0].isObject()) {
      Element element{};
      constexpr Json::ArrayIndex kParts = std::tuple_size_v<decltype(partsOf(element))>;
      for (Json::ArrayIndex i = 0; i + kParts <= from.size(); i += kParts)
        readParts(from, i, into.emplace_back(), problems);
      return;
    }
  }
  for (Json::ArrayIndex i = 0; i < from.size(); ++i) readElement(from, i, into.emplace_back(), problems);
}

/// If a key occurs twice, the first value counts.
template <class M>
void readMap(const Json::Value& from, M& into, Problems& problems) {
  into.clear();
  if (from.isObject()) {
    for (const std::string& name : from.getMemberNames()) {
      const size_t before = problems.size();
      typename M::key_type key{};
      typename M::mapped_type value{};
      readValue(Json::Value(name), key, problems);
      readValue(from[name], value, problems);
      if (problems.size() > before) problems.locate(before, "." + name);
      into.emplace(std::move(key), std::move(value));
    }
    return;
  }
  std::vector<std::pair<typename M::key_type, typename M::mapped_type>> pairs;
  readList(from, pairs, problems);
  for (auto& pair : pairs) into.insert(std::move(pair));
}

}  // namespace json_values

template <class M>
void readValue(const Json::Value& from, M& into, Problems& problems) {
  using namespace json_values;
  if constexpr (IsNumber<M>) {
    if (!isNumber(from)) return problems.push_back(": must be a number");
    if constexpr (std::is_floating_point_v<Number<M>>)
      into = from.isBool() ? from.asBool() : getFloatValueFromJson(from, 0);
    else
      into = static_cast<Number<M>>(from.isBool() ? from.asBool() : getLongValueFromJson(from, 0));
  } else if constexpr (std::is_same_v<M, std::string>) {
    if (!from.isString()) return problems.push_back(from.isNull() ? ": is missing" : ": must be a text");
    into = from.asString();
  } else if constexpr (IsRecord<M>) {
    M::fields().read(from, into, problems);
  } else if constexpr (IsMap<M>) {
    readMap(from, into, problems);
  } else if constexpr (HasKeys<M>) {
    std::vector<typename M::value_type> members;
    readList(from, members, problems);
    into = {members.begin(), members.end()};
  } else if constexpr (HasParts<M>) {
    if (isList(from, problems)) readParts(from, 0, into, problems);
  } else {
    readList(from, into, problems);
  }
}

template <class M>
Json::Value writeValue(const M& value) {
  using namespace json_values;
  if constexpr (IsNumber<M>) {
    if constexpr (std::is_same_v<Number<M>, bool> || std::is_floating_point_v<Number<M>>)
      return static_cast<Number<M>>(value);
    else
      return Json::Int64(value);
  } else if constexpr (std::is_same_v<M, std::string>) {
    return value;
  } else if constexpr (IsRecord<M>) {
    return M::fields().write(value);
  } else {
    Json::Value list(Json::arrayValue);
    if constexpr (IsMap<M>) {
      for (const auto& [key, mapped] : value) list.append(writeValue(key)), list.append(writeValue(mapped));
    } else if constexpr (HasParts<M>) {
      std::apply([&](const auto&... part) { (list.append(writeValue(part)), ...); }, partsOf(const_cast<M&>(value)));
    } else {
      for (const auto& element : value) list.append(writeValue(element));
    }
    return list;
  }
}

// Readers for rows of Fields whose members don't follow the rules above.

/// Reads a list of pairs. If a key occurs twice, the last value counts.
template <class M>
void lastOfEach(const Json::Value& from, M& into, Problems& problems) {
  std::vector<std::pair<typename M::key_type, typename M::mapped_type>> pairs;
  readValue(from, pairs, problems);
  for (auto& [key, value] : pairs) into.insert_or_assign(key, std::move(value));
}

/// Reads a list of numbers, and combines their bits.
template <class M>
void joinedBits(const Json::Value& from, M& into, Problems& problems) {
  std::vector<json_values::Number<M>> numbers;
  readValue(from, numbers, problems);
  json_values::Number<M> bits = 0;
  for (const auto number : numbers) bits |= number;
  into = bits;
}

/// Reads a number. The value `kWithoutLimit` becomes the largest number of the type.
template <int kWithoutLimit, class M>
void limit(const Json::Value& from, M& into, Problems& problems) {
  readValue(from, into, problems);
  if (into == kWithoutLimit) into = std::numeric_limits<json_values::Number<M>>::max();
}

/// For a record's `finish`: shortens a list to `count` entries, or `count` to the length of the list.
template <class Element>
void cutList(std::vector<Element>& list, unsigned& count) {
  count = std::min(count, static_cast<unsigned>(list.size()));
  list.resize(count);
}
