#pragma once
#include <string>

#include "engine/stage/scene.h"

namespace showcase {

/// By night: a fire, and a diary that is still there the next time.
class Camp : public engine::Scene {
 public:
  bool init(const std::string& place);

 private:
  void goBack(engine::Object*);
};

}  // namespace showcase
