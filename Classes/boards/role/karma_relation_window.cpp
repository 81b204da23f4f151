/*
 * Draws how the karma paths help and harm each other, and describes a path when its icon is
 * tapped. drawCircle places the unlocked paths on a ring with arrows between them; once the path
 * of gods is unlocked, drawGods adds a second ring beside it. Both take positions and pictures
 * from kPaths, where a path's number is its index. That number is also the tag of its icon, from
 * which explain finds the record to show. The window also reports two steps of the karma tutorial.
 */
#include "Classes/boards/role/karma_relation_window.h"

#include "Classes/boards/items/open_item_window.h"
#include "Classes/boards/role/karma_lesson.h"
#include "Classes/items/craft/karma_manager.h"
#include "Classes/ui/guide/lesson_step.h"

using namespace ui;

namespace {

using K = QZKarmaManager;

constexpr float kRadius = 78;
constexpr Color kBlue{0, 198, 225};
// Rows must keep the order of the path numbers; row 0 is empty. Directions have a length of about
// 1 and are multiplied by a radius in on. The last two rows have no arrow values, as drawCircle
// doesn't reach them.
constexpr struct {
  const char* picture;
  Point direction;  // from the centre of the circle
  Point outwards;   // position of its yellow arrow
  float turn;       // rotation of that arrow
} kPaths[] = {{},
              {"frm_karma_taoism_sky.png", {-.87f, .5f}, {-1, 0}, 180},
              {"frm_karma_taoism_magic.png", {-.87f, -.5f}, {-.5f, -.87f}, 120},
              {"frm_karma_taoism_evil.png", {0, -1}, {.5f, -.87f}, 60},
              {"frm_karma_taoism_animal.png", {.87f, -.5f}, {1, 0}, 0},
              {"frm_karma_taoism_ghost.png", {.87f, .5f}, {.5f, .87f}, -60},
              {"frm_karma_taoism_human.png", {0, 1}, {-.5f, .87f}, -120},
              {"frm_karma_taoism_god.png", {0, 1}, {}, 0},
              {"frm_karma_taoism_ethereal.png", {0, -1}, {}, 0}};

// Turns a direction into a place around the centre: {-.87, .5} with a radius of 78 gives about
// (-68, 39).
Place on(Point direction, float radius = kRadius) {
  return at(kCentre, direction.x * radius, direction.y * radius).by(kCentre);
}

/// Creates a blue circle. Its children keep their own colours.
QZSprite* blueCircle() {
  QZSprite* circle = picture("frm_magic_circle.png");
  circle->setCascadeColorEnabled(false);
  circle->setColor(kBlue);
  return circle;
}

QZSprite* arrow(const char* frame, float turn) {
  QZSprite* arrow = picture(frame);
  arrow->setRotation(turn);
  return arrow;
}

Label* caption(std::string_view words, Color color, Color stroke) {
  Label* label = Label::create(words, "Helvetica-Bold", 12);
  label->setColor(color);
  label->setOutline(TextOutline{stroke, 1});
  return label;
}

}  // namespace

void QZKarmaRelationDescWindow::loadLayerResources() {
  loadResources("interface/layers/layer_role_info_board/layer_karma_relation/layer_karma_relation.plist");
}

bool QZKarmaRelationDescWindow::initWithFrameSize(Size size) {
  if (!QZAlertFrameLayer::initWithFrameSize(size)) return false;
  const bool hasGods = K::isTaoismUnlocked(K::GODS);
  // Moves the two circles 95 to the left and right of the centre. A single circle stays in the
  // middle.
  const float apart = hasGods ? 95 : 0;
  QZSprite *ground = picture("frm_karma_relation_bg.png"), *circle = blueCircle();
  ground->setScale(1.22f);
  drawCircle(*circle);
  lay(getWindowNode(), {{ground, at(kCentre)},
                        {circle, at(kCentre, -apart, 8)},
                        {caption("红色箭头代表：受到来自箭头方向的伤害减少", {255, 0, 0}, kWhite), at(kTop, 0, -13)},
                        {caption("黄色箭头代表：受到来自箭头方向的伤害提高", kYellow, kBlack), at(kTop, 0, -27)},
                        {caption("点击各道图标可查看各道具体描述", kWhite, {255, 0, 0}), at(kBottom, 0, 13)}});
  if (!hasGods) return true;
  QZSprite* second = picture("frm_magic_circle_2.png");
  drawGods(*second);
  lay(getWindowNode(), {{second, at(kCentre, apart, 8)}});
  return true;
}

void QZKarmaRelationDescWindow::drawCircle(Node& circle) {
  for (int one = K::FIRST; one <= K::LAST_OF_CIRCLE; ++one) {
    // A locked path gets no icon and no arrows, and the arrows to it are left out below, so the
    // drawing doesn't reveal it.
    if (!K::isTaoismUnlocked(one)) continue;
    const auto& row = kPaths[one];
    const int next = K::weakerThan(one);
    // The middle of the straight line between the two icons. For the rows of sky and magic this is
    // (-.87, 0), a little inside the ring.
    const Point halfway = (row.direction + kPaths[next].direction) * .5f;
    // The yellow arrow lies outside the ring, at 1.1 * 78 = 85.8 from the centre.
    if (K::isTaoismUnlocked(next))
      lay(circle, {{arrow("frm_karma_arrow_yellow.png", row.turn), on(row.outwards, 1.1f * kRadius)}});
    // The red arrow lies further in and is turned by 180 degrees, so it points against the yellow
    // one.
    if (K::isTaoismUnlocked(K::harmlessTo(one)))
      lay(circle, {{arrow("frm_karma_arrow_red.png", row.turn + 180), on(halfway)}});
    QZSingleButton* icon = path(one);
    if (one == K::FIRST) firstPath_ = icon;
    lay(circle, {{icon, on(row.direction)}});
  }
}

/// Draws the path of gods, which does more damage to the six paths of the circle and takes more from the eighth path.
void QZKarmaRelationDescWindow::drawGods(Node& circle) {
  constexpr struct {
    const char* frame;
    Point place;
  } kArrows[] = {{"frm_karma_arrow_orange_s.png", {-.6f, -.25f}},
                 {"frm_karma_arrow_orange_l.png", {-.75f, .05f}},
                 {"frm_karma_arrow_yellow_s.png", {.6f, -.25f}},
                 {"frm_karma_arrow_yellow_l.png", {.75f, .05f}}};
  // A copy of the ring at half size, as a sign for the six paths together. Its icons are pictures,
  // not buttons, so they can't be tapped.
  QZSprite* all = blueCircle();
  all->setScale(.5f);
  for (int one = K::FIRST; one <= K::LAST_OF_CIRCLE; ++one)
    if (K::isTaoismUnlocked(one)) lay(*all, {{picture(kPaths[one].picture), on(kPaths[one].direction)}});
  lay(circle, {{all, at(kCentre)}});
  for (const auto& [frame, place] : kArrows) {
    QZSprite* arrow = picture(frame);
    // Flips the picture upside down.
    arrow->setScaleY(-1);
    lay(circle, {{arrow, on(place)}});
  }
  // These two are buttons, above and below the small ring. The second may still be locked, while
  // the first is unlocked whenever this method runs.
  for (const int one : {K::GODS, K::ETHEREAL})
    if (K::isTaoismUnlocked(one)) lay(circle, {{path(one), on(kPaths[one].direction)}});
}

// The path's number becomes the button's tag, which explain needs.
QZSingleButton* QZKarmaRelationDescWindow::path(int path) {
  return button(path, kPaths[path].picture, "", {this, &QZKarmaRelationDescWindow::explain});
}

void QZKarmaRelationDescWindow::explain(Object* sender) {
  constexpr int kFirstRecord = 909000;
  const auto& icon = *static_cast<MenuItem*>(sender);
  const Point middle{icon.getContentSize().width / 2, icon.getContentSize().height / 2};
  // Records follow the order of the paths: the first path has 909000, the third 909002. The
  // description starts from the middle of the icon.
  describeItem(*this, {createItemByID(kFirstRecord + icon.getTag() - K::FIRST), icon.toWorld(middle)});
  // The tutorial waits for a tap on the first path; other icons just show their description.
  if (icon.getTag() == K::FIRST) finishLessonStep(KarmaLesson::kOnePath);
}

// Tied to the removal of the window rather than to a tap on its close button, so the step is
// finished whichever way the window goes through here.
void QZKarmaRelationDescWindow::windowWillBeRemoved() { finishLessonStep(KarmaLesson::kLeaveRelations); }
