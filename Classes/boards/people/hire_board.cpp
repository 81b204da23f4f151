/*
 * Asks the server for the heroes on offer when the board is entered, and keeps the window hidden
 * until the answer arrives. init() builds the fixed frame with empty labels; update() rebuilds the
 * cards and counts from hires(), then ends in showHero(), which fills the left side. A tap on a
 * card goes straight to showHero(), without a request. chosen_ links looking to hiring: showHero()
 * sets it, _confirmHireBtnClicked() sends it, and update() clears it again.
 */
#include "Classes/account/player.h"
#include "Classes/app/global_manager.h"
#include "Classes/boards/people/face.h"
#include "Classes/features/people/hire_manager.h"
#include "Classes/features/people/person.h"
#include "Classes/heroes/body/hero_figure.h"
#include "Classes/heroes/hero.h"
#include "Classes/items/craft/karma_manager.h"
#include "Classes/lib/server_time.h"
#include "Classes/paying/pay.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/marks/taoism_badge.h"
#include "Classes/ui/windows/alert_frame_layer.h"
#include "Classes/ui/windows/answer.h"
#include "Classes/ui/windows/list_window.h"

using namespace ui;

namespace {

/// Other players' heroes for hire. The selected one is on the left, those on offer are on the right. A hired hero
/// fights one level in place of the player's own.
class QZHireAlertBoardLayer final : public QZAlertFrameLayer {
 public:
  static QZHireAlertBoardLayer* create() { return make<QZHireAlertBoardLayer>(); }
  bool init() override;
  void onEnter() override;

 protected:
  void loadLayerResources() override;

 private:
  Node* createFacts();
  void update();
  void showHero(Person* hero);
  void _refreshBtnClicked(Object*);
  void refresh();
  void _confirmHireBtnClicked(Object*);
  void _logBtnClicked(Object*);

  // Both are created in init() and kept. cells_ holds the cards and the highlight, and update()
  // empties it.
  Ref<Node> left_, cells_;
  // Replaced while the board is open: figure_ and badge_ whenever showHero() runs, frame_ when a
  // card is tapped. All three start out null.
  Ref<Node> figure_, badge_, frame_;
  // power_ is the power of the player's own hero, theirs_ that of the hero on the left.
  Ref<Label> name_, times_, price_, power_, theirs_, refreshes_, hiring_;
  Ref<QZSingleButton> hire_;
  Ref<Person> chosen_;  // null = the board shows the hired hero, or else the player's own
};

// The constant is not used by name: constructing it at program start is what announces the board
// under BOARD_HIRE.
const Board registration({.kind = BOARD_HIRE, .create = QZHireAlertBoardLayer::create, .isOpen = [](std::string* why) {
                            return player().isHireModuleOpen(why);
                          }});

constexpr Size kFrame{375, 195}, kLeftSide{109, 180}, kRightSide{238, 180};
constexpr Color kStronger{35, 130, 30};
// Cards are 50 wide and start 58 apart, from 7 within the right side. The fourth spans 181 to 231
// of 238; a fifth would start at 239, outside the plate.
constexpr size_t kOffered = 4;

// Equal power counts as not stronger: against an own power of 500, a hero with 501 is green and
// one with 500 is red.
Color colourOf(int power) { return power > hires().getMyPower() ? kStronger : kRed; }

std::string refreshPrice() { return store().getPriceStringOfPurchaseDirectly(QZStoreManager::REFRESH_HIRE_LIST); }
/// Returns the price of a new list as text. Empty if the server names none.
std::string refreshWords() {
  // The free refresh is tested first, so no price is named while the refresh costs nothing.
  if (hires().isListRefreshFree()) return "每日首次刷新免费";
  const bool isPriced = store().getPriceOf(QZStoreManager::REFRESH_HIRE_LIST, 1).isKnown();
  return isPriced ? "消费" + refreshPrice() + "刷新雇佣列表" : "";
}

/// Creates the card of a hero on offer. A tap on the face shows the hero on the left.
Node* createCard(const Person& hero, QZSingleButton::Handler tapped, bool enabled) {
  Node* card = Node::create();
  card->setContentSize({50, 105});
  const auto small = [](const std::string& words, Color colour = kBrown) { return text(words, {8, colour}); };
  QZSingleButton* face = createFace(hero, 0, std::move(tapped));
  // While a hero is hired the faces are disabled, so no second one can be chosen and the left side
  // stays with the hired hero.
  face->setEnabled(enabled);
  lay(*card, {{patch("frm_board_substrate.png", {46, 14}), at(25, 7)},
              {small("点券：" + std::to_string(hero.getPrice())), at(25, 7)},
              {patch("frm_board_substrate.png", {46, 27}), at(25, 30)},
              {small("战斗力"), at(25, 36)},
              {small(std::to_string(hero.getDesc().getPower()), colourOf(hero.getDesc().getPower())), at(25, 25)},
              {patch("lab_common_name_bg.png", {46, 12}), at(25, 51)},
              {text(hero.getName(), {7, kWhite}), at(25, 51)},
              {face, at(25, 81.5f)}});
  return card;
}

// The lambdas read hires() when the window calls them, not when this constant is built, so the log
// is current. A `used` time of zero stands for a hero not used yet.
const ListWindow<ColumnCell<QZHireLogInfo>> kHireLog{
    .title = "title_hire_log.png",
    .columns = {{"雇佣角色", 35, [](const QZHireLogInfo& log) { return log.name; }},
                {"战斗力", 125, [](const QZHireLogInfo& log) { return std::to_string(log.power); }},
                {"花费点券", 190, [](const QZHireLogInfo& log) { return std::to_string(log.cost); }},
                {"雇佣时间", 260, [](const QZHireLogInfo& log) { return qzGetTimeStringFormat6(log.hired); }},
                {"使用时间", 330,
                 [](const QZHireLogInfo& log) { return log.used ? qzGetTimeStringFormat6(log.used) : "未使用"; }}},
    .records = [] { return hires().getHireLog(); },
    .asks = [] { return hires().requestHireLog(); },
    .none = "暂无雇佣记录",
    .footer = "只记录最近20条信息"};

/// Opens the guide about the hero that fights now: the hired one, or the player's own.
void openGuide(Object*) {
  constexpr int kFights = 6;
  // Zero means that nobody is hired; the guide then takes the role of the player's own hero.
  const int hired = hires().getBattleRoleId();
  game().openStrategyWebView(kFights, hired ? hired : session().getCurrentRoleDataID());
}

}  // namespace

// --- Contents of the board

void QZHireAlertBoardLayer::loadLayerResources() { loadResources(kFaces); }

bool QZHireAlertBoardLayer::init() {
  if (!initWithFrameSize(kFrame)) return false;
  // The three buttons made here can share the number 0, because each is bound to a method of its
  // own.
  const auto small = [this](const char* frame, const char* title, void (QZHireAlertBoardLayer::*tapped)(Object*)) {
    QZSingleButton* made = button(0, frame, title, {this, tapped}, {.titleOffset = {0, 2}, .asWide = true});
    made->setScale(.75f);
    return made;
  };
  left_ = patch("frm_board_substrate.png", kLeftSide);
  Node* right = patch("frm_board_substrate.png", kRightSide);
  name_ = text("", {9}), refreshes_ = text("", {11}), hiring_ = text("雇佣中...", {11});
  // hire_ and hiring_ lie on the same spot, 12 above the bottom edge. update() makes exactly one
  // of them visible.
  hire_ =
      small("btn_common_orange_m_2.png", "btn_text_confirmHire.png", &QZHireAlertBoardLayer::_confirmHireBtnClicked);
  lay(*left_, {{name_, at(kBottom, 0, 79).by(kBottom)},
               {createFacts(), at(kBottom, 0, 50).by(kCentre)},
               {hire_, at(kBottom, 0, 12).by(kCentre)},
               {hiring_, at(kBottom, 0, 12)}});
  // The cards get a node of their own, so that update() can remove them without touching the
  // labels and buttons beside them.
  cells_ = Node::create();
  lay(*right, {{refreshes_, at(14, 162).by(kLeft)},
               {small("btn_common_green_m_2.png", "btn_text_refresh.png", &QZHireAlertBoardLayer::_refreshBtnClicked),
                at(196, 162).by(kCentre)},
               {cells_, at(7, 42)},
               {text("注：某些特殊关卡无法使用雇佣角色进行战斗", {9, kRed}), at(kBottom, 0, 32)},
               {small("btn_common_green_m_2.png", "btn_text_hire_log.png", &QZHireAlertBoardLayer::_logBtnClicked),
                at(kBottom, 60, 12).by(kCentre)}});
  // The left side spans 12 to 121. The right side starts at 109 + 17 = 126 and ends at 364, which
  // leaves a gap of 5 between them and 11 at the right edge of 375.
  lay(getWindowNode(),
      {{left_, at(12, kFrame.height / 2).by(kLeft)}, {right, at(kLeftSide.width + 17, kFrame.height / 2).by(kLeft)}});
  lay(getWindowNode(), {{button(9, "btn_strategy.png", "", openGuide), at(0, 192).by(kCentre)}});
  return true;
}

/// Creates the plate with the price of the hero, and with its power beside that of the player's hero.
Node* QZHireAlertBoardLayer::createFacts() {
  Node* facts = patch("frm_board_substrate.png", {100, 54});
  // These labels are filled later, so init() must have called this method before update() or
  // showHero() runs.
  times_ = text("", {9}), price_ = text("", {9}), power_ = text("", {9, kRed}), theirs_ = text("", {9});
  lay(*facts, {{times_, at(5, 43).by(kLeft)},
               {text("战斗力", {9}), at(5, 31).by(kLeft)},
               {text("战斗力", {9}), at(95, 31).by(kRight)},
               {power_, at(5, 19).by(kLeft)},
               {picture("img_arrow.png"), at(50, 24)},
               {theirs_, at(95, 19).by(kRight)},
               {price_, at(5, 8).by(kLeft)}});
  return facts;
}

void QZHireAlertBoardLayer::onEnter() {
  QZAlertFrameLayer::onEnter();
  // The labels are still empty at this point. update() makes the window visible again once there
  // is something to show.
  getWindowNode().setVisible(false);
  // Without a list there is nothing to choose from, so an error closes the board.
  ask(
      *this, [] { return hires().requestHireList(); },
      [this](const QZError* error) { error ? closeWindow() : update(); });
}

void QZHireAlertBoardLayer::update() {
  getWindowNode().setVisible(true);
  const bool hasOne = hires().getIsHireRoleExist();
  cells_->removeAllChildren();
  // The highlight was a child of cells_ and has just been removed with the cards. If frame_ kept
  // it, the next tap would ask replaceChild() to replace a node that is no longer there.
  frame_ = nullptr;
  const auto& heroes = hires().getHireList();
  // The list may be shorter than four, or empty; further entries are ignored.
  for (size_t i = 0; i < std::min(heroes.size(), kOffered); ++i) {
    const float x = 58 * static_cast<float>(i);
    // The handler copies the hero and x instead of the index, so a later tap does not depend on
    // the order of the list. The highlight is centred on the face: x + 25 and 81.5 are its place
    // in createCard().
    const auto tapped = [this, hero = heroes[i], x](Object*) {
      showHero(hero);
      replaceChild(*cells_, frame_, picture("img_frm_highLight.png"), at(x + 25, 81.5f));
    };
    lay(*cells_, {{createCard(*heroes[i], tapped, !hasOne), at(x, 0).by(kBottomLeft)}});
  }
  refreshes_->setString(refreshWords());
  times_->setString("今日剩余雇佣次数：" + std::to_string(hires().getRemainHireTimes()));
  power_->setString(std::to_string(hires().getMyPower()));
  hire_->setVisible(!hasOne), hiring_->setVisible(hasOne);
  // Drops the choice, which may belong to the old list, and shows the hired or own hero.
  showHero(nullptr);
}

/// Shows a hero on the left. Null = the hired hero, or else the player's own.
void QZHireAlertBoardLayer::showHero(Person* hero) {
  // chosen_ takes the argument, not the hero finally shown. A hired hero on display therefore
  // leaves it null and cannot be sent for hiring again.
  chosen_ = hero;
  const Person* shown = hero ? hero : hires().getIsHireRoleExist() ? hires().getHireRoleInfoShowInBoard() : nullptr;
  const QZRoleInfoDesc& desc = shown ? shown->getDesc() : player().getHero()->getRoleInfoDesc();
  // Both are null on the first call, when there is nothing to remove.
  for (const auto& old : {figure_, badge_})
    if (old) old->removeFromParent();
  figure_ = HeroFigure::create(desc);
  badge_ = TaoismBadge::create(QZKarmaManager::calculateTaoismType(desc.getEquipedKarmaArr()));
  badge_->setScale(.8f);
  lay(*left_, {{figure_, at(kBottom, 0, 95)}, {badge_, at(kTopRight, -10, -10)}});
  name_->setString(shown ? shown->getName() : player().getCurrentRoleName());
  theirs_->setString(shown ? std::to_string(desc.getPower()) : "???");
  theirs_->setColor(shown ? colourOf(desc.getPower()) : kStronger);
  price_->setString("消耗点券：" + (shown ? std::to_string(shown->getPrice()) : "???"));
}

// --- Actions of the player

void QZHireAlertBoardLayer::_refreshBtnClicked(Object*) {
  // A free refresh skips both the sale check and the question about the price.
  if (hires().isListRefreshFree()) return refresh();
  if (!isForSale(QZStoreManager::REFRESH_HIRE_LIST)) return;
  confirm("是否需要花费" + refreshPrice() + "刷新列表？", {this, &QZHireAlertBoardLayer::refresh});
}

void QZHireAlertBoardLayer::refresh() {
  ask(
      *this, [] { return hires().requestToRefreshHireList(); },
      [this](const QZError* error) {
        // update() also discards the earlier choice. After an error the old cards and the choice
        // stay.
        if (!error) return update(), showTip("刷新成功");
        refreshes_->setString(refreshWords());  // the server may have refused an old price, and sent the new one
      });
}

void QZHireAlertBoardLayer::_confirmHireBtnClicked(Object*) {
  // This also protects the request below, which dereferences chosen_.
  if (!chosen_) return showTip("请选择一个角色");
  if (hires().getRemainHireTimes() <= 0) return showTip("今日雇佣次数已用完");
  ask(
      *this, [&] { return hires().requstToConfirmHire(*chosen_); },
      [this](const QZError* error) {
        // On success the hired hero moves to the left side and the hire button gives way to the
        // notice. On an error the choice stays, so the player can tap again.
        if (!error) update();
      });
}

void QZHireAlertBoardLayer::_logBtnClicked(Object*) {
  showOver(*this, RecordWindow<ColumnCell<QZHireLogInfo>>::create(kHireLog));
}
