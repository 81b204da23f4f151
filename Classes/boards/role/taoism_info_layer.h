#pragma once
#include "Classes/ui/menus/info_blocks.h"

class QZRoleInfoDesc;

/// Explains a hero's karma: its path, and the bonus from added spirit.
///   auto* info = QZTaoismInfoLayer::create(place);
///   info->addPour(shownHero().getRoleInfoDesc());
///   info->renderBlocks();
class QZTaoismInfoLayer : public InfoBlocks {
 public:
  static QZTaoismInfoLayer* create(Point origin) { return make<QZTaoismInfoLayer>(origin); }
  void addPath(const QZRoleInfoDesc& hero);
  void addPour(const QZRoleInfoDesc& hero);

 private:
  using Lines = std::vector<Node*>;
  void add(const Lines& lines);

  int blocks_ = 0;
};
