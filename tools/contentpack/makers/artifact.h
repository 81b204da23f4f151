#pragma once
#include <json/value.h>

#include <map>
#include <string>

#include "engine/draw/image.h"
#include "tools/contentpack/art/brushes/limbs.h"
#include "tools/contentpack/files/work.h"

namespace contentpack {

/// The looks of items by id.
using Looks = std::map<std::string, std::string>;
Looks looksAmong(const Json::Value& equipment, int type);
constexpr int kCore = 12;  ///< core of an artifact, which decides its colours
engine::Image paintInColoursOf(const std::string& looks, const art::Limb& limb);

/// Adds the animated swords for the board of artifacts: in the sheath, out of it, and the animations in between.
void addArtifact(const Json::Value& equipment, Work& work);

}  // namespace contentpack
