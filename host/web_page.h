#pragma once
#include <string>

#include "engine/stage/node.h"

namespace host {

/// Creates a sheet with the address, which stands in for a web page over the game.
engine::Node* createWebPage(const std::string& address);

}  // namespace host
