#pragma once
#include <json/value.h>

#include <initializer_list>
#include <string>
#include <vector>

#include "tools/contentpack/art/brushes/limbs.h"
#include "tools/contentpack/files/output.h"
#include "tools/contentpack/makers/sheet.h"

namespace contentpack {

inline constexpr float kFigurePixels = 2;  // per point

/// Returns whether a change of pose that takes this long slows down at the end. Attacks are faster, and don't.
inline bool slowsDown(float seconds) { return seconds > .09f; }

Json::Value numbers(std::initializer_list<float> values);

/// Adds a key frame to the animation of a bone or a slot: its time and values. `gently`: the change to the next one
/// eases in and out. Of several equal keys, only the first and the last are kept.
void addKey(Json::Value& track, std::initializer_list<float> values, bool gently = false);
void addKey(Json::Value& track, float time, const std::string& attachment);

/// Returns the picture of a limb for a slot. `place` is the position of the limb's joint, relative to the bone.
Json::Value attachment(const art::Limb& limb, engine::Point place, float rotation = 0, engine::Point scale = {1, 1});

/// Writes NAME.json with the bones and animations, NAME.png with the pictures, and NAME.atlas with their positions.
void writeSkeletonFiles(const std::string& name, const Json::Value& skeleton, std::vector<Frame> pictures,
                        const Output& output);

}  // namespace contentpack
