/*
 * Turns the XML of a property list into JSON values. `readPropertyList` fetches the text through
 * `files()`, `parsePropertyList` loads it, and `valueOf` converts the tree by calling itself for
 * each member.
 */
#include "engine/files/property_list.h"

#include <cstdlib>
#include <pugixml.hpp>
#include <string>

#include "engine/core/log.h"
#include "engine/files/files.h"

namespace engine {
namespace {

constexpr int kDeepest = 64;

Json::Value valueOf(const pugi::xml_node& node, int depth) {
  const std::string_view kind = node.name();
  // The root has depth 0, so values at depth 65 become null, which bounds the recursion.
  if (depth > kDeepest) return {};
  if (kind == "dict") {
    Json::Value object(Json::objectValue);
    // Keys and values are siblings, so the value is the node right after its key. If a key appears
    // twice, the later value wins.
    for (auto key = node.child("key"); key; key = key.next_sibling("key"))
      object[key.text().get()] = valueOf(key.next_sibling(), depth + 1);
    return object;
  }
  if (kind == "array") {
    Json::Value array(Json::arrayValue);
    for (auto& member : node.children()) array.append(valueOf(member, depth + 1));
    return array;
  }
  if (kind == "true" || kind == "false") return kind == "true";
  if (kind == "integer") return Json::Int64(node.text().as_llong());
  if (kind == "real") return node.text().as_double();
  return node.text().get();
}

}  // namespace

std::optional<Json::Value> parsePropertyList(std::string_view text, std::string_view name) {
  pugi::xml_document document;
  const auto result = document.load_buffer(text.data(), text.size());
  // pugixml returns an empty node for a missing child, so this chain needs no checks in between.
  const auto root = document.child("plist").first_child();
  if (result && root) return valueOf(root, 0);
  logError("property list " + std::string(name) + ": " + (result ? "has no content" : result.description()));
  return std::nullopt;
}

std::optional<Json::Value> readPropertyList(std::string_view file) {
  const auto text = files().read(file);
  if (text) return parsePropertyList(*text, file);
  logError("property list " + std::string(file) + ": can't be read");
  return std::nullopt;
}

}  // namespace engine
