#pragma once
#include <json/value.h>

#include "Classes/ai/words.h"

/// A node of a tree file with all below it: its "BTNType" says what it is. Empty when nobody knows that type, or when
/// it needs something that isn't there.
BehaviorTree::Branch createBranch(const Json::Value& node);
