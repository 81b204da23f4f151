#include "Classes/worldmap/sub_level_list_cell.h"

#include "Classes/items/item.h"
#include "Classes/levels/level_manager.h"
#include "Classes/pictures/custom_shaders.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/lists/scroll_view.h"

using namespace ui;

namespace {

constexpr Size kBar{413, 42};
constexpr unsigned kStars = 5;

QZLevelManager& levels() { return *QZLevelManager::sharedManager(); }

}  // namespace

void QZSubLevelListCell::show(const QZSubLevelData* level, bool unfolded) {
  level_ = level;
  removeAllChildren();
  setContentSize(unfolded ? kUnfolded : kFolded);
  elements_[ENTER] = nullptr;
  if (unfolded) addRewards();
  addBar();
}

void QZSubLevelListCell::addBar() {
  const int id = getSubLevelId();
  Node* plate = patch(level_->elite ? "btn_list_item_elite.png" : "btn_list_item_s.png", kBar);
  elements_[BAR] = element(QZSingleButton::createWithScalingSelectedEffect(BAR, plate, nullptr, {}, .96f));
  Node* bar = Node::create();
  bar->setContentSize(kBar);
  lay(*bar, {{text(levels().getSubLevelName(level_), {15}), at(kLeft, 35).by(kLeft)}});
  if (!levels().isSubLevelPassedToday(id)) {
    Node* bulb = picture("icon_bulb.png");
    bulb->setScale(.6f);
    lay(*bar, {{bulb, at(kLeft, 10).by(kLeft)}});
  }
  addStars(*bar);
  lay(*this, {{elements_[BAR], at(kTop, 0, -22)}, {bar, at(kTop, 0, -22).by(kCentre), kNoTag, 1}});
}

void QZSubLevelListCell::addStars(Node& bar) {
  constexpr float kFirst = 262, kApart = 30;
  const unsigned active = levels().getSubLevelStarsCount(getSubLevelId());
  for (unsigned i = 0; i < kStars; ++i)
    lay(bar, {{picture(i < active ? "icon_golden_star.png" : "icon_golden_star_bg.png"),
               at(kLeft, kFirst + kApart * static_cast<float>(i))}});
}

void QZSubLevelListCell::addRewards() {
  constexpr float kItem = 38, kApart = 52;
  const float height = kUnfolded.height - kFolded.height;
  Node* sheet = patch("frm_board_substrate.png", {kUnfolded.width - 8, height});
  Node* title = text("", {13});
  if (levels().canGoOnFightingInLevel(getSubLevelId()))
    static_cast<Label*>(title)->setString("继续挑战");
  else
    title = picture("text_enter_level.png");
  elements_[ENTER] =
      element(QZSingleButton::createWithDarkenSelectedEffect(ENTER, picture("btn_common_light_orange_m.png"), title));

  Node* rewards = Node::create();
  float width = 0;
  for (const int id : level_->drop) {
    const QZItem* item = createPreviewItemByID(id);
    if (!item) continue;
    QZSprite* icon = QZSprite::create(item->getItemImgPath());
    icon->setPosition(width + kItem / 2, kItem / 2);
    rewards->addChild(icon);
    width += kApart;
  }
  rewards->setContentSize({std::max(width - kApart + kItem, 0.f), kItem});
  const float room = kUnfolded.width - 40;
  auto* view = QZScrollView::create({std::min(rewards->getContentSize().width, room), kItem}, rewards);
  view->setDirection(ScrollView::Direction::horizontal);
  view->setBounceableIfNecessary();
  lay(*sheet, {{text("有概率获得:", {14}), at(kTopLeft, 14, -18).by(kLeft)},
               {view, at(16, 62)},
               {elements_[ENTER], at(kBottom, 0, 28)}});
  lay(*this, {{sheet, at(kBottom).by(kBottom)}});
}

Rect QZSubLevelListCell::getElementBoxInWorld(ELEMENT element) const {
  if (!elements_[element]) return {};
  const Node& core = *elements_[element]->getCore();
  const Size size = core.getContentSize();
  return {core.toWorld({}), size};
}
