#pragma once
#include "Classes/lib/game.h"
#include "engine/stage/node.h"

class QZEquipItem;
class QZRoleInfoDesc;
class QZSkeletonAnimation;

/// A hero on a board: he stands there in what he wears, with what rises around him because of it.
///   figure_ = HeroFigure::create(shownHero().getRoleInfoDesc());
///   figure_->show(desc);         he has changed
///   figure_->show(desc, wings);  as he would look with these
class HeroFigure : public Node {
 public:
  static HeroFigure* create(const QZRoleInfoDesc& hero) { return make<HeroFigure>(hero); }
  using Node::init;
  bool init(const QZRoleInfoDesc& hero);
  void show(const QZRoleInfoDesc& hero, const QZEquipItem* tried = nullptr);
  void run(bool runs);  ///< on the spot

 private:
  enum Pose { kNoPose, kRests, kRides, kRuns };
  int pose_ = kNoPose;
  Ref<QZSkeletonAnimation> skeleton_;
  Ref<Node> glow_;
};
