/*
 * Draws a day of the sign-in board, and the window that opens from it. The cell shows the first
 * reward, and a tap on this opens the window with the whole list. After creating a cell, the board
 * may call setIsAccepted() or playStampAni(), and the second ends in the first. Cell and window
 * both make their gifts with createGift(), so a change there affects both.
 */
#include "Classes/boards/gifts/sign_in_cell.h"

#include "Classes/boards/items/gift_cell.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/layout/layout.h"
#include "engine/motion/actions.h"
#include "engine/motion/animation.h"

using namespace ui;

namespace {

QZGiftCell* createGift(QZItem* item) {
  constexpr float kSmaller = .75f;
  QZGiftCell* gift = QZGiftCell::create(item, {.ground = "sign_in_cell_gift_bg.png", .hasPlate = true});
  gift->setGiftSpriteScaleRate(kSmaller);
  return gift;
}

Place stampPlace() { return at(kCentre, 9, -15); }

}  // namespace

bool QZSignInRewardCell::init(const QZGiftManager::Items& rewards, int day) {
  setContentSize({kSide, kSide});
  lay(*this, {{picture("sign_in_cell_bg.png"), at(kCentre)}});
  // An empty list is valid here, as the board fills its last row with such cells. They have no
  // gift and so nothing to tap.
  if (rewards.empty()) return true;
  QZGiftCell* gift = createGift(rewards.front());
  // Copies the rewards, because the board passes a temporary list that is gone by the time of the
  // tap.
  gift->setTapped([rewards, day](QZGiftCell* cell) { showOver(*cell, QZSignInRewardShowLayer::create(rewards, day)); });
  lay(*this, {{gift, at(kCentre)}});
  return true;
}

void QZSignInRewardCell::setIsAccepted() {
  lay(*this, {{picture("sign_in_cell_accepted.png"), at(kCentre)}, {picture("sign_in_cell_stamp.png"), stampPlace()}});
}

void QZSignInRewardCell::playStampAni() {
  constexpr float kFrame = .1f;
  std::vector<SpriteFrame*> frames;
  // The number of frames found so far names the next one, so the search starts at 0 and ends at
  // the first gap in the numbers.
  const auto next = [&] { return spriteFrames().find("sign_in_stamp_ani_" + std::to_string(frames.size()) + ".png"); };
  while (SpriteFrame* frame = next()) frames.push_back(frame);
  // Without frames, the day is still marked, just without the animation.
  if (frames.empty()) return setIsAccepted();
  QZSprite* stamp = picture("sign_in_stamp_ani_0.png");
  // The lasting mark is added before the animated stamp removes itself. Both use stampPlace(), so
  // the stamp neither jumps nor disappears in between.
  stamp->runAction(act::sequence({act::animate(Animation::create(frames, kFrame)),
                                  act::call({this, &QZSignInRewardCell::setIsAccepted}), act::removeSelf()}));
  lay(*this, {{stamp, stampPlace()}});
}

bool QZSignInRewardShowLayer::init(const QZGiftManager::Items& rewards, int day) {
  constexpr float kWidth = 250, kRow = 80, kMin = 200;
  constexpr size_t kInARow = 3;
  if (rewards.empty()) return false;
  // kMin covers the first row, and each further row adds 80: seven rewards give (7 - 1) / 3 = 2
  // further rows and a height of 360. The check above is needed, since size() - 1 would wrap
  // around for an empty list.
  const float height = static_cast<float>((rewards.size() - 1) / kInARow) * kRow + kMin;
  if (!QZGlowAlertLayer::init({kWidth, height})) return false;
  Node* page = Node::create();
  page->setContentSize({kWidth, height});
  for (size_t i = 0; i < rewards.size(); ++i) {
    constexpr Point kFirst{60, -112};
    constexpr float kGap = 5;
    QZGiftCell* gift = createGift(rewards[i]);
    gift->setSwallowsTouches(true);  // otherwise the touch would also close the window
    const Size size = gift->getContentSize();
    const Point place{static_cast<float>(i % kInARow), static_cast<float>(i / kInARow)};
    lay(*page,
        {{gift,
          at(kTopLeft, kFirst.x + place.x * (size.width + kGap), kFirst.y - place.y * size.height).by(kBottomLeft)}});
  }
  lay(*page, {{text("本月第" + std::to_string(day) + "次签到可领取此奖励", {12, kYellow}), at(35, 35).by(kLeft)},
              {picture("reward_introduce.png"), at(kTop, 0, -35)}});
  addChildToWindow(page);
  return true;
}
