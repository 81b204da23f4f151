#pragma once
#include <json/value.h>

#include <initializer_list>
#include <string>
#include <vector>

#include "tools/contentpack/art/brushes/limbs.h"
#include "tools/contentpack/files/output.h"
#include "tools/contentpack/makers/sheet.h"

namespace contentpack {

inline constexpr float kFigurePixels = 2;  // in a point

Json::Value numbers(std::initializer_list<float> values);

/// Adds a key to what a bone or a slot does: its time, then what holds there; gently, it eases to the next one. Of
/// several that say the same the first and the last stay.
void addKey(Json::Value& track, std::initializer_list<float> values, bool gently = false);
void addKey(Json::Value& track, float time, const std::string& attachment);

/// A picture whose joint lies at that place of the bone.
Json::Value attachment(const art::Limb& limb, engine::Point place, float rotation = 0, engine::Point scale = {1, 1});

/// NAME.json with the bones and how they move, NAME.png with the pictures on them, NAME.atlas says where each lies.
void writeSkeletonFiles(const std::string& name, const Json::Value& skeleton, std::vector<Frame> pictures,
                        const Output& output);

}  // namespace contentpack
