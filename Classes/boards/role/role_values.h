#pragma once
#include "Classes/lib/game.h"
#include "engine/stage/node.h"
#include "engine/text/label.h"

class Hero;
class QZPercentBar;

/// The attributes of a hero in rows, below its level and experience.
class RoleValues : public Node {
 public:
  static RoleValues* create() { return make<RoleValues>(); }
  bool init() override;
  void show(const Hero& hero);

 private:
  Ref<Label> level_, exp_;
  Ref<QZPercentBar> bar_;
  Ref<Node> rows_;
};
