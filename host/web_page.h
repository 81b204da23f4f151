#pragma once
#include <string>

#include "engine/stage/node.h"

namespace host {

/// Stands in for a web page over the game: a sheet with its address.
engine::Node* createWebPage(const std::string& address);

}  // namespace host
