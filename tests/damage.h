/*
 * Damages good input at random, so that tests can feed readers with nearly right data. damaged and
 * damageBytes each put in one fault, in a parsed JSON or in raw bytes; makeOdd swaps one value
 * found by findLeaves for one from lists that readJson parses. The choices come from the caller's
 * generator, so the same seed and the same calls in the same order give the same faults.
 */
#pragma once
#include <json/reader.h>
#include <json/value.h>

#include <memory>
#include <optional>
#include <random>
#include <string>
#include <vector>

/// Returns the JSON with one fault at a random place: an odd value, a duplicate, or a missing member.
inline Json::Value damaged(Json::Value whole, std::minstd_rand& dice) {
  const auto below = [&](size_t limit) { return static_cast<size_t>(dice()) % limit; };
  Json::Value *place = &whole, *parent = nullptr;
  std::string key;
  size_t index = 0;
  // The walk goes down at least one level if the root has members, and then further with a chance
  // of 4 in 5. Plain values have size 0 and end it. parent, with key or index, then tells where
  // place hangs.
  while (place->size() > 0 && (place == &whole || below(5) > 0)) {
    parent = place;
    index = below(place->size());
    if (place->isObject())
      place = &(*place)[key = place->getMemberNames()[index]];
    else
      place = &(*place)[static_cast<Json::ArrayIndex>(index)];
  }
  const Json::Value odd[] = {Json::nullValue,
                             Json::arrayValue,
                             Json::objectValue,
                             true,
                             "",
                             "?",
                             "-1",
                             std::string(5000, '9'),
                             -1,
                             0,
                             7,
                             Json::Int64(1) << 31,
                             Json::Int64(1) << 40,
                             Json::UInt64(-1),
                             1e300,
                             -1e300,
                             .5};
  // With 17 odd values the dice give 0 to 20: up to 16 picks a value, 17 and 19 duplicate, 18 and
  // 20 remove. An empty root has no parent, and the last four leave it as it is.
  const size_t fault = below(std::size(odd) + 4);
  if (fault < std::size(odd)) {
    *place = odd[fault];
  } else if (parent && parent->isArray()) {
    const Json::Value again = *place;
    Json::Value removed;
    if (fault % 2)
      parent->append(again);
    else
      parent->removeIndex(static_cast<Json::ArrayIndex>(index), &removed);
  } else if (parent) {
    // An object can't hold a key twice, so the duplicate is another member's value under this key.
    // The dice may pick the same member, which changes nothing.
    const Json::Value other = (*parent)[parent->getMemberNames()[below(parent->size())]];
    if (fault % 2)
      (*parent)[key] = other;
    else
      parent->removeMember(key);
  }
  return whole;
}

/// Puts one random fault into a file: cuts it, or overwrites, removes, duplicates or inserts some bytes.
inline void damageBytes(std::string& bytes, std::minstd_rand& dice) {
  if (bytes.empty()) return;
  const auto below = [&](size_t limit) { return static_cast<size_t>(dice()) % limit; };
  // The range never reaches beyond the end: with 10 bytes and at = 8, some is 1 or 2.
  const size_t at = below(bytes.size()), some = below(std::min<size_t>(bytes.size() - at, 40)) + 1;
  static const std::string kOdd[] = {"-1",
                                     "0",
                                     "99999999999",
                                     "1e99",
                                     "nan",
                                     "\"",
                                     "<",
                                     "}",
                                     "[",
                                     std::string(4, '\0'),
                                     "\xff\xff\xff\xff",
                                     "\xff\xff\xff\x7f"};
  const std::string& odd = kOdd[below(std::size(kOdd))];
  switch (below(7)) {
    case 0:
      return bytes.resize(at);
    case 1:
      bytes[at] = static_cast<char>(dice());
      return;
    case 2:
      bytes[at] = static_cast<char>(bytes[at] ^ (1 << below(8)));
      return;
    case 3:
      bytes.erase(at, some);
      return;
    case 4:
      bytes.insert(below(bytes.size()), bytes.substr(at, some));
      return;
    case 5:
      // replace stops at the end of the text, so near it the text grows: four bytes at index 9 of
      // 10 make 13.
      bytes.replace(at, odd.size(), odd);
      return;
    default:
      bytes.insert(at, odd);
  }
}

inline std::optional<Json::Value> readJson(const std::string& text) {
  const std::unique_ptr<Json::CharReader> reader(Json::CharReaderBuilder().newCharReader());
  Json::Value json;
  // Text that is no JSON gives nullopt, but the text null gives a value, so callers can tell them
  // apart.
  if (!reader->parse(text.data(), text.data() + text.size(), &json, nullptr)) return std::nullopt;
  return json;
}

/// Adds all values in the JSON that aren't lists or objects to `leaves`, at any depth.
inline void findLeaves(Json::Value& value, std::vector<Json::Value*>& leaves) {
  // Empty lists and objects add nothing. The pointers lead into value and hold while no container
  // in it changes.
  if (value.isArray() || value.isObject())
    for (Json::Value& one : value) findLeaves(one, leaves);
  else
    leaves.push_back(&value);
}

/// Replaces one value of a reply: a text by an odd text, any other value by an odd number.
inline void makeOdd(Json::Value& reply, std::minstd_rand& dice) {
  static const Json::Value kNumbers =
                               *readJson(R"([-1, 0, 1, 7, 100, 2147483647, -2147483648, 2147483648, 1099511627776,
      9223372036854775807, -9223372036854775808, 18446744073709551615, 1e300, -1e300, 0.5, 505001, 511102, 217])"),
                           kTexts = *readJson(R"(["", "-1", "x", "一\n二\n三\n四", "<style=1>石</style>", "%s%n%d",
      "石头石头石头石头石头石头石头石头石头石头石头石头石头石头石头石头", "99999999999999999999999"])");
  std::vector<Json::Value*> leaves;
  findLeaves(reply, leaves);
  if (leaves.empty()) return;
  Json::Value& leaf = *leaves[dice() % leaves.size()];
  const Json::Value& odd = leaf.isString() ? kTexts : kNumbers;
  leaf = odd[static_cast<Json::ArrayIndex>(dice() % odd.size())];
}
