#pragma once
#include <json/value.h>

#include "Classes/ai/words.h"

/// Creates a node of a tree file and everything below it; "BTNType" is its type. Empty if the type is unknown or a
/// required field is missing.
BehaviorTree::Branch createBranch(const Json::Value& node);
