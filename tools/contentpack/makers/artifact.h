#pragma once
#include <json/value.h>

#include <map>
#include <string>

#include "engine/draw/image.h"
#include "tools/contentpack/art/brushes/limbs.h"
#include "tools/contentpack/files/work.h"

namespace contentpack {

/// Pieces of one type: each number with its looks.
using Looks = std::map<std::string, std::string>;
Looks looksAmong(const Json::Value& equipment, int type);
constexpr int kCore = 12;  ///< what artifacts have for a heart, which gives them their colours
engine::Image paintInColoursOf(const std::string& looks, const art::Limb& limb);

/// An artifact as its board shows it: in its sheath, drawn, and on the way from one to the other.
void addArtifact(const Json::Value& equipment, Work& work);

}  // namespace contentpack
