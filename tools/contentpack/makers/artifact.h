#pragma once
#include <json/value.h>

#include <map>
#include <string>

#include "engine/draw/image.h"
#include "tools/contentpack/art/brushes/limbs.h"
#include "tools/contentpack/files/work.h"

namespace contentpack {

/// What artifacts have for a heart, which gives them their colours: each number with its looks.
using Cores = std::map<std::string, std::string>;
Cores coresAmong(const Json::Value& equipment);
engine::Image paintInColoursOf(const std::string& core, const art::Limb& limb);

/// An artifact as its board shows it: in its sheath, drawn, and on the way from one to the other.
void addArtifact(const Json::Value& equipment, Work& work);

}  // namespace contentpack
