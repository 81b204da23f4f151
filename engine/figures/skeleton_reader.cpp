// A skeleton is a JSON file; its pictures lie in an atlas (atlas.cpp). Lengths are in the atlas's pixels, y up;
// degrees go clockwise; colours are [red, green, blue, alpha], 0 to 255. Everything except names is optional. The
// bones, slots and skins below show the default values.
//
//   {
//     "bones": [                                        parents before their children
//       {"name": "hip"},
//       {"name": "arm", "parent": "hip", "position": [0, 0], "rotation": 0, "scale": [1, 1]}
//     ],
//     "slots": [                                        from back to front
//       {"name": "hand", "bone": "arm", "attachment": "", "color": [255, 255, 255, 255]}
//     ],
//     "skins": [                                        at least one; the first has what others lack
//       {"name": "0", "slots": {"hand": {"fist": {"picture": "fist",
//                                                 "position": [0, 0], "rotation": 0, "scale": [1, 1]}}}}
//     ],
//     "animations": {
//       "wave": {
//         "bones": {"arm": {"position": [[0, 0, 0], [0.5, 0, 4]], "rotation": [[0, 0, "ease"], [0.5, 90]],
//                           "scale": [[0, 1, 1]]}},
//         "slots": {"hand": {"attachment": [[0, "fist"], [0.5, ""]], "color": [[0, 255, 255, 255, 255]]}},
//         "order": [[0.5, "hand"]],
//         "events": [[0.5, "hello"]]
//       }
//     }
//   }
//
// An attachment is what a slot can show ("" = nothing): a picture of the atlas, with its middle at "position" in the
// bone's space. Skins can have different pictures for the same attachment. A skin only changes the slots that it names.
// With {"cape": {}} it has the cape of the first skin, or none.
//
// Each row of an animation is a keyframe: its time in seconds, then the values at that time. Position and rotation are
// added to the bone's own, scale is multiplied with it, and a colour replaces the slot's. Between two keyframes the
// values are interpolated linearly. After a keyframe that ends in "ease" the change starts and ends slowly. An order
// names all slots from back to front. The animation ends with its last keyframe.
#include <json/reader.h>

#include <algorithm>
#include <stdexcept>

#include "engine/core/log.h"
#include "engine/figures/atlas.h"
#include "engine/figures/skeleton_data.h"
#include "engine/files/files.h"

namespace engine {
namespace {

using Kind = SkeletonData::Motion::Kind;

/// A property that can be animated, and how many numbers its keys have.
struct Way {
  std::string_view name;
  Kind kind;
  Json::ArrayIndex numbers;
  bool ofSlot;
};
constexpr Way kWays[] = {{"position", Kind::position, 2, false},
                         {"rotation", Kind::rotation, 1, false},
                         {"scale", Kind::scale, 2, false},
                         {"color", Kind::color, 4, true}};

[[noreturn]] void fail(const std::string& why) { throw std::runtime_error(why); }

std::string quoted(const std::string& name) { return '"' + name + '"'; }

float number(const Json::Value& value) {
  const auto result = value.isNumeric() ? value.asFloat() : NAN;
  if (!std::isfinite(result)) fail("a number is missing or impossible");
  return result;
}

std::string text(const Json::Value& value) {
  if (!value.isString()) fail("a name is missing");
  return value.asString();
}

Point point(const Json::Value& value, Point usual) {
  return value.isNull() ? usual : Point{number(value[0]), number(value[1])};
}

uint8_t colorPart(float value) { return static_cast<uint8_t>(std::clamp(value, 0.f, 255.f)); }

/// Converts names to indices and checks all of them. Throws an error message.
class SkeletonReader {
 public:
  SkeletonReader(SkeletonData& data, const Atlas& atlas, float scale) : data_(data), atlas_(atlas), scale_(scale) {
    data.texture = atlas.texture;
  }

  void read(const Json::Value& file) {
    for (const auto& row : file["bones"]) within("bone", row["name"], [&] { readBone(row); });
    for (const auto& row : file["slots"]) within("slot", row["name"], [&] { readSlot(row); });
    for (const auto& row : file["skins"]) within("skin", row["name"], [&] { readSkin(row); });
    if (data_.bones.empty() || data_.skins.empty()) fail("has no bones or no skins");
    for (auto& skin : data_.skins)
      skin.pictures.resize(static_cast<size_t>(data_.attachmentCount), SkeletonData::kNone);
    for (size_t i = 0; i < data_.slots.size(); ++i) {
      const std::string first = file["slots"][static_cast<Json::ArrayIndex>(i)].get("attachment", "").asString();
      data_.slots[i].attachment = attachment(data_.slots[i], first);
    }
    const auto& animations = file["animations"];
    for (const auto& name : animations.getMemberNames())
      within("animation", name, [&] { readAnimation(name, animations[name]); });
  }

 private:
  template <class Read>
  static void within(const char* what, const Json::Value& name, Read read) {
    try {
      read();
    } catch (const std::exception& error) {
      fail(std::string(what) + " " + quoted(name.isString() ? name.asString() : "") + ": " + error.what());
    }
  }

  static int known(int index, const char* what, const std::string& name) {
    if (index == SkeletonData::kNone) fail("there is no " + (what + (" " + quoted(name))));
    return index;
  }
  int bone(const std::string& name) const { return known(data_.findBone(name), "bone", name); }
  int slot(const std::string& name) const { return known(data_.findSlot(name), "slot", name); }
  static int attachment(const SkeletonData::Slot& slot, const std::string& name) {
    if (name.empty()) return SkeletonData::kNone;
    auto at = slot.attachments.find(name);
    return known(at == slot.attachments.end() ? SkeletonData::kNone : at->second, "attachment", name);
  }

  BonePlace place(const Json::Value& row) const {
    return {point(row["position"], {}) * scale_, number(row.get("rotation", 0)), point(row["scale"], {1, 1})};
  }

  void readBone(const Json::Value& row) {
    // Only earlier bones are known here, so bones can't form a cycle.
    const int parent = row.isMember("parent") ? bone(text(row["parent"])) : SkeletonData::kNone;
    data_.bones.push_back({text(row["name"]), parent});
    data_.rest.push_back(place(row));
  }

  void readSlot(const Json::Value& row) {
    SkeletonData::Slot slot{text(row["name"]), bone(text(row["bone"])), SkeletonData::kNone, {}, {}};
    if (const auto& color = row["color"]; !color.isNull())
      slot.color = {colorPart(number(color[0])), colorPart(number(color[1])), colorPart(number(color[2])),
                    colorPart(number(color[3]))};
    data_.slots.push_back(std::move(slot));
  }

  void readSkin(const Json::Value& row) {
    SkeletonData::Skin skin{text(row["name"]), std::vector<bool>(data_.slots.size()), {}};
    const auto& slots = row["slots"];
    for (const auto& slotName : slots.getMemberNames()) {
      const auto index = static_cast<size_t>(slot(slotName));
      skin.dresses[index] = true;
      for (const auto& name : slots[slotName].getMemberNames()) {
        const auto [at, isNew] = data_.slots[index].attachments.try_emplace(name, data_.attachmentCount);
        data_.attachmentCount += isNew;
        skin.pictures.resize(static_cast<size_t>(data_.attachmentCount), SkeletonData::kNone);
        skin.pictures[at->second] = static_cast<int>(data_.pictures.size());
        data_.pictures.push_back(picture(name, slots[slotName][name]));
      }
    }
    data_.skins.push_back(std::move(skin));
  }

  SkeletonData::Picture picture(const std::string& attachment, const Json::Value& row) const {
    const std::string name = text(row.get("picture", attachment));
    const auto at = atlas_.pictures.find(name);
    if (at == atlas_.pictures.end()) fail("the atlas has no picture " + quoted(name));
    const Rect& rect = at->second;
    const Size size = rect.size * scale_;
    const auto width = static_cast<float>(data_.texture->getPixelWidth());
    const auto height = static_cast<float>(data_.texture->getPixelHeight());
    return {place(row).transform() * Transform{size.width, 0, 0, size.height, -size.width / 2, -size.height / 2},
            rect.minX() / width, rect.minY() / height, rect.maxX() / width, rect.maxY() / height};
  }

  void readAnimation(const std::string& name, const Json::Value& row) {
    SkeletonData::Animation animation{name};
    const auto& bones = row["bones"];
    for (const auto& boneName : bones.getMemberNames())
      for (const auto& kind : bones[boneName].getMemberNames())
        animation.motions.push_back(motion(kind, false, bone(boneName), bones[boneName][kind]));
    const auto& slots = row["slots"];
    for (const auto& slotName : slots.getMemberNames()) {
      const int index = slot(slotName);
      for (const auto& kind : slots[slotName].getMemberNames())
        if (kind == "attachment")
          animation.changes.push_back(change(index, slots[slotName][kind]));
        else
          animation.motions.push_back(motion(kind, true, index, slots[slotName][kind]));
    }
    moments(row["order"], animation.orders, [&](const Json::Value& key) { return order(key); });
    moments(row["events"], animation.events, [](const Json::Value& key) { return text(key[1]); });
    animation.length = latest_;
    latest_ = 0;
    data_.animations.emplace(name, std::move(animation));
  }

  float time(const Json::Value& key, float before) {
    const float time = number(key[0]);
    if (time < before) fail("a key comes before the one above it");
    latest_ = std::max(latest_, time);
    return time;
  }

  SkeletonData::Motion motion(const std::string& name, bool ofSlot, int target, const Json::Value& rows) {
    const auto* way = std::find_if(std::begin(kWays), std::end(kWays),
                                   [&](const Way& way) { return way.name == name && way.ofSlot == ofSlot; });
    if (way == std::end(kWays)) fail("nothing can change its " + quoted(name));
    SkeletonData::Motion motion{way->kind, target, {}};
    for (const auto& row : rows) {
      SkeletonData::Key key{time(row, motion.keys.empty() ? 0 : motion.keys.back().time), false, {}};
      for (Json::ArrayIndex i = 0; i < way->numbers; ++i)
        key.values[i] = number(row[i + 1]) * (way->kind == Kind::position ? scale_ : 1);
      key.eased = row.size() > way->numbers + 1 && row[way->numbers + 1] == "ease";
      if (row.size() != way->numbers + 1 + key.eased) fail("a key is too long");
      motion.keys.push_back(key);
    }
    if (motion.keys.empty()) fail("a way has no keys");
    return motion;
  }

  template <class T, class Value>
  void moments(const Json::Value& rows, std::vector<SkeletonData::Moment<T>>& list, Value value) {
    for (const auto& row : rows) list.push_back({time(row, list.empty() ? 0 : list.back().time), value(row)});
  }

  SkeletonData::Change change(int slot, const Json::Value& rows) {
    SkeletonData::Change change{slot, {}};
    moments(rows, change.attachments,
            [&](const Json::Value& key) { return attachment(data_.slots[slot], text(key[1])); });
    return change;
  }

  std::vector<int> order(const Json::Value& key) const {
    std::vector<int> order;
    for (Json::ArrayIndex i = 1; i < key.size(); ++i) order.push_back(slot(text(key[i])));
    auto sorted = order;
    std::sort(sorted.begin(), sorted.end());
    const bool once = std::adjacent_find(sorted.begin(), sorted.end()) == sorted.end();
    if (!once || order.size() != data_.slots.size()) fail("an order doesn't name each slot once");
    return order;
  }

  SkeletonData& data_;
  const Atlas& atlas_;
  const float scale_;
  float latest_ = 0;  // time of the last key in the current animation so far
};

}  // namespace

SkeletonData* SkeletonData::create(std::string_view json, std::string_view atlasFile, float scale) {
  const auto atlas = Atlas::read(atlasFile);
  if (!atlas) return nullptr;
  return makeWith<SkeletonData>([&](SkeletonData& data) {
    try {
      const auto text = files().read(json);
      if (!text) fail("can't be read");
      Json::Value file;
      std::string errors;
      const std::unique_ptr<Json::CharReader> parser(Json::CharReaderBuilder().newCharReader());
      if (!parser->parse(text->data(), text->data() + text->size(), &file, &errors)) {
        std::replace(errors.begin(), errors.end(), '\n', ' ');
        fail(errors);
      }
      SkeletonReader(data, *atlas, scale).read(file);
      return true;
    } catch (const std::exception& error) {  // errors of the reader, and of JSON values with an unexpected type
      logError("skeleton " + std::string(json) + ": " + error.what());
      return false;
    }
  });
}

}  // namespace engine
