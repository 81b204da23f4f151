#pragma once
#include "Classes/lib/game.h"
#include "engine/stage/node.h"
#include "engine/text/label.h"

class Hero;
class QZPercentBar;

/// How strong a hero is, line by line; above that his level, and how far the next one is.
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
