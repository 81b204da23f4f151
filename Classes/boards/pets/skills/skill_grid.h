#pragma once
#include <functional>
#include <vector>

#include "Classes/lib/game.h"
#include "engine/stage/node.h"

class CellGrid;
class Pet;

/// A grid with the icons of a pet's skills. A tap on an icon describes the skill.
///   grid_ = SkillGrid::create(SkillGrid::kFromBooks, {192, 130});
///   grid_->show(pet);
class SkillGrid : public Node {
 public:
  struct Kind {
    int cells, openCells;   ///< number of cells, and how many of them are unlocked
    const char* whyLocked;  ///< tip after a tap on a locked cell
    std::function<std::vector<int>(const Pet&)> skills;
  };
  static const Kind kCast, kFromBooks;

  static SkillGrid* create(const Kind& kind, Size view) { return make<SkillGrid>(kind, view); }
  using Node::init;
  bool init(const Kind& kind, Size view);

  void show(Pet* pet);  ///< null = an empty grid

 private:
  Node* createCell(int nth);
  void tapped(Object* cell);
  void explain(int skill, Point place);

  const Kind* kind_ = nullptr;
  Ref<CellGrid> grid_;
  Weak<Pet> pet_;
  std::vector<int> skills_;
};
