/*
 * Builds the day scene, where a knight walks by key and a list offers the places to go. Key events
 * only set a direction, and walk(), which is scheduled, turns it into movement. A touch on a list
 * row stores its index, which setOff() uses to make the camp.
 */
#include "tests/showcase/meadow.h"

#include "engine/core/box.h"
#include "engine/core/events.h"
#include "engine/platform/keys.h"
#include "engine/stage/director.h"
#include "engine/stage/transition.h"
#include "engine/text/label.h"
#include "tests/showcase/camp.h"
#include "tests/showcase/things.h"

namespace showcase {

using namespace engine;

namespace {

// The index in this array is also the row of the list and the value of chosen_.
constexpr const char* kPlaces[] = {"竹林深处", "青石桥",   "老磨坊",   "听雨亭",   "桃花渡口",
                                   "云中栈道", "无名古寺", "松风岭",   "龙潭瀑布", "断剑山谷",
                                   "忘忧茶馆", "星落湖",   "红枫驿站", "雪线营地", "天门绝顶"};

/// A line of the list.
class PlaceCell : public TableViewCell {
 public:
  static PlaceCell* create() { return make<PlaceCell>(); }
  bool init() override {
    label_ = Label::create("", "Helvetica", 15);
    label_->setAnchorPoint({0, .5f});
    label_->setPosition(12, 14);
    addChild(label_);
    return true;
  }
  void show(const char* place) { label_->setString(place); }
  void setHighlighted(bool highlighted) override {
    TableViewCell::setHighlighted(highlighted);
    label_->setColor(highlighted ? Color{220, 90, 30} : Color{80, 37, 5});
  }

 private:
  Ref<Label> label_;
};

}  // namespace

bool Meadow::init() {
  addLandscape(*this, {96, 170, 225}, {226, 240, 246}, kWhite);
  addChild(title("山中小径", {130, 285}));
  knight_ = knight("blue", "walk");
  knight_->setPosition(110, 45);
  addChild(knight_);

  addChild(panel({190, 204}, {365, 190}));
  auto* list = TableView::create(this, {170, 184});
  list->setPosition(280, 98);
  list->setDelegate(this);
  list->reloadData();
  addChild(list);
  // Stays empty until a row is touched. chosen_ is 0 until then, so setting off without a choice
  // leads to the first place.
  goal_ = Label::create("", "Helvetica-Bold", 14);
  goal_->setOutline(TextOutline{{40, 70, 40}, 1});
  goal_->setPosition(365, 74);
  addChild(goal_);
  addChild(button("出发", {365, 40}, {this, &Meadow::setOff}));
  events().observe(this, kKeyDown, &Meadow::keyDown);
  events().observe(this, kKeyUp, &Meadow::keyUp);
  schedule(&Meadow::walk);
  return true;
}

int Meadow::numberOfCellsInTableView(TableView*) { return std::size(kPlaces); }

// A reused cell still has the text and perhaps the highlight of its former row, so both are set
// anew.
TableViewCell* Meadow::tableCellAtIndex(TableView* table, int index) {
  auto* cell = table->reuseOrCreate<PlaceCell>();
  cell->show(kPlaces[index]);
  cell->setHighlighted(false);
  return cell;
}

void Meadow::tableCellTouched(TableView*, TableViewCell* cell) {
  chosen_ = cell->getIndex();
  goal_->setString(std::string("去") + kPlaces[chosen_]);
}

void Meadow::keyDown(Object* control) {
  const auto* name = unbox<std::string>(control);
  if (*name == "left") way_ = -1;
  if (*name == "right") way_ = 1;
  // A negative scale mirrors the knight to face left. At 0 the scale is left alone, as it would
  // flatten the figure to nothing.
  if (way_) knight_->setScaleX(static_cast<float>(way_));
}

void Meadow::keyUp(Object*) { way_ = 0; }

// Moves 90 units a second, so half a second to the left takes 45 off x. The limits keep the knight
// short of the list, which is placed at 280.
void Meadow::walk(float seconds) {
  const float x = knight_->getPositionX() + static_cast<float>(way_) * 90 * seconds;
  knight_->setPositionX(std::clamp(x, 30.f, 240.f));
}

void Meadow::setOff(Object*) { director().replaceScene(FadeTransition::create(1, make<Camp>(kPlaces[chosen_]))); }

}  // namespace showcase
