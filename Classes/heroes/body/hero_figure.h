#pragma once
#include "Classes/lib/game.h"
#include "engine/stage/node.h"

class QZEquipItem;
class QZRoleInfoDesc;
class QZSkeletonAnimation;

/// Shows a hero on a board, with its equipment and the equipment's effects.
///   figure_ = HeroFigure::create(shownHero().getRoleInfoDesc());
///   figure_->show(desc);         after a change
///   figure_->show(desc, wings);  preview with these wings
class HeroFigure : public Node {
 public:
  static HeroFigure* create(const QZRoleInfoDesc& hero) { return make<HeroFigure>(hero); }
  using Node::init;
  bool init(const QZRoleInfoDesc& hero);
  void show(const QZRoleInfoDesc& hero, const QZEquipItem* tried = nullptr);
  void run(bool runs);  ///< plays the running animation without moving

 private:
  enum Pose { kNoPose, kRests, kRides, kRuns };
  int pose_ = kNoPose;
  Ref<QZSkeletonAnimation> skeleton_;
  Ref<Node> glow_;
};
