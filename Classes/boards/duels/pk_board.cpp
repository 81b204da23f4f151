/*
 * Shows the arena and starts its duels. The data belongs to the duel manager: `onEnter` and a paid
 * refresh request it through `ask`, and `update` then rebuilds the player's side, the rivals and
 * the log from what the manager holds. Taps on a rival or on a link in the log both end in
 * `challenge`, which differs only in its revenge flag. Static registrations make the board known
 * by its kind, add its button to the list of fights, and offer sparring in the menu of a person.
 */
#include <algorithm>

#include "Classes/account/player.h"
#include "Classes/boards/duels/pk_entrance_board.h"
#include "Classes/boards/people/face.h"
#include "Classes/boards/people/person_menu.h"
#include "Classes/boards/role/karma_relation_window.h"
#include "Classes/features/duels/pk_manager.h"
#include "Classes/heroes/hero.h"
#include "Classes/items/craft/karma_manager.h"
#include "Classes/paying/pay.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/effects/wiggle.h"
#include "Classes/ui/frames/backgrounds.h"
#include "Classes/ui/frames/capsule_spr.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/lists/scroll_view.h"
#include "Classes/ui/texts/text_pieces.h"
#include "Classes/ui/windows/alert_frame_layer.h"
#include "Classes/ui/windows/answer.h"

using namespace ui;

namespace {

/// The arena: the player's rank and points, four rivals to challenge, and a log of challenges by the player and by
/// others.
class QZPKBoardLayer final : public QZAlertFrameLayer {
 public:
  static QZPKBoardLayer* create() { return make<QZPKBoardLayer>(); }
  bool init() override;
  void onEnter() override;

 private:
  void loadLayerResources() override;
  void ask(bool refresh);
  void update();
  Node* createSelf();
  Node* createRival(const QZPKRivalInfo& rival);
  Node* createLog();
  void askToRefresh(Object*);
  void challenge(int rid, bool revenge);
  void showPaths(Object*);

  Ref<Node> content_;
};

const Board registration({.kind = BOARD_DUELS, .create = QZPKBoardLayer::create});

// `locked` is a format string: the entrance board fills its %d with `level`, so a hero of level 29
// reads that the arena opens at level 30.
const PKEntrance arena({.place = PKEntrance::DUELS,
                        .title = "btn_text_pk.png",
                        .level = 30,
                        .locked = "决斗场将在%d级后开放 ",
                        .enter = [](Node& board) { showOver(board, QZPKBoardLayer::create()); }});

/// Starts a duel with another player. Its result changes no points and isn't sent to the server.
const PersonAction spar(QZCommonPopMenuLayer::BLOCK_SPAR, [](Node& board, Person& who) {
  ui::ask(
      board, [&] { return pks().requestToPKFriend(who.getRid()); }, [](const QZError*) {});
});

constexpr Size kFrame{422, 266}, kRightSide{261, 219}, kLog{250, 78};
// The right side has room for just this many. Their centres are at 36, 99.5, 163 and 226.5, and
// the last cell ends at 256.5 of 261; a fifth would be centred at 290, beyond the edge.
constexpr size_t kOffered = 4;

// Negative numbers stand for values that aren't known yet. Zero is a real value and is shown as
// "0".
std::string known(int number) { return number < 0 ? "未知" : std::to_string(number); }
std::string refreshPrice() { return store().getPriceStringOfPurchaseDirectly(QZStoreManager::REFRESH_PK_RIVALS); }

}  // namespace

void QZPKBoardLayer::loadLayerResources() { loadResources(kFaces); }

bool QZPKBoardLayer::init() {
  if (!initWithFrameSize(kFrame)) return false;
  // What changes goes into a node of its own, so that `update` can clear it without touching the
  // window or the title.
  content_ = Node::create();
  content_->setContentSize(kFrame);
  lay(getWindowNode(), {{content_, at(kCentre).by(kCentre)}, {betweenRibbons("pk_text.png"), at(kTop, 0, -4)}});
  // Fills the board from what the manager already holds, so that it isn't blank until the answer
  // to the request in `onEnter` arrives.
  update();
  return true;
}

void QZPKBoardLayer::onEnter() {
  QZAlertFrameLayer::onEnter();
  ask(false);
}

/// Requests the rivals. After an error the old list stays, but a failed refresh still updates its price.
void QZPKBoardLayer::ask(bool refresh) {
  ui::ask(
      *this, [refresh] { return pks().fetchPKInformationFromServer(refresh); },
      [this, refresh](const QZError* error) {
        if (!error || refresh) update();
      });
}

void QZPKBoardLayer::update() {
  // Everything is built anew each time. Pointers to labels or buttons in here mustn't be kept
  // beyond the next update.
  content_->removeAllChildren();
  Node* right = patch("frm_board_substrate.png", kRightSide);
  QZSingleButton* refresh = button(0, "btn_common_green_m_2.png", "btn_text_refresh.png",
                                   {this, &QZPKBoardLayer::askToRefresh}, {.titleOffset = {0, 2}, .grey = true});
  refresh->setScale(.8f);
  // Only a known zero disables the button; while the number is still unknown, a refresh remains
  // possible.
  refresh->setEnabled(pks().getAvailablePKTimes() != 0);  // -1 = not known yet
  lay(*right, {{refresh, at(kTopRight, -40, -18).by(kCentre)},
               {text("消耗" + refreshPrice() + "即可刷新对手列表！ ", {12}), at(kTopLeft, 10, -18).by(kLeft)},
               {createLog(), at(kBottom, 0, 6).by(kBottom)}});
  const auto& rivals = pks().getPKRivalList();
  // There may be fewer rivals than places, for instance before the first answer. The places left
  // over stay empty.
  for (size_t i = 0; i < std::min(rivals.size(), kOffered); ++i)
    lay(*right, {{createRival(rivals[i]), at(36 + 63.5f * static_cast<float>(i), 90).by(kBottom)}});
  const std::string& news = pks().getMessageString();
  // The manager's own message takes precedence; the hint about the ranking only fills the gap when
  // there is none.
  Label* note = text(news.empty() ? "※ 积分排名每10分钟更新一次 " : news, {11, kWhite});
  // The plate keeps the note readable over the chat.
  Node* plate = patch("lab_common_name_bg.png", {note->getContentSize().width + 20, 17});
  lay(*plate, {{note, at(kCentre)}});
  lay(*content_, {{createSelf(), at(12, 18).by(kBottomLeft)},
                  {right, at(kBottomRight, -12, 18).by(kBottomRight)},
                  {plate, at(kBottom, 0, -15).by(kCentre)}});
}

Node* QZPKBoardLayer::createSelf() {
  Node* self = Node::create();
  // As high as the right side, so that both halves stand on the same line and end at the same
  // height.
  self->setContentSize({132, kRightSide.height});
  const Hero& hero = *player().getHero();
  const QZRoleInfoDesc& desc = hero.getRoleInfoDesc();
  QZSingleButton* face = createFace(desc.getRoleID(), QZKarmaManager::calculateTaoismType(desc.getEquipedKarmaArr()),
                                    {this, &QZPKBoardLayer::showPaths});
  QZSprite* glass = picture("img_magnifier.png");
  glass->runAction(wiggle(4));
  const struct {
    const char* title;
    std::string value;
  } rows[] = {{"每周积分", known(pks().getPlayerPoint())},
              {"积分排名", known(pks().getPlayerPointRank())},
              {"战斗力 ", known(pks().getPlayerPower())},
              {"仙气", std::to_string(purse().getAura())}};
  // The rows go downwards in steps of 23, to 84, 61, 38 and 15. One more would fall below the
  // lower edge.
  float y = 84;
  for (const auto& row : rows) {
    lay(*self,
        {{QZCapsuleSpr::createWithDefaultImage({128, 18}, text(row.title, {11}), text(row.value, {11})), at(66, y)}});
    y -= 23;
  }
  Node *level = picture("lab_level_bg.png"), *name = patch("lab_common_name_bg.png", {128, 16});
  lay(*level, {{text("Lv " + std::to_string(hero.getLevel()), {13, kWhite}), at(kCentre)}});
  lay(*name, {{text(player().getCurrentRoleName(), {11, kWhite}), at(kCentre)}});
  lay(*self, {{level, at(66, 208)},
              {name, at(66, 188)},
              {face, at(58, 152).by(kCentre)},
              {glass, at(94, 140)},
              {text("今日剩余挑战次数 " + known(pks().getAvailablePKTimes()) + " 次", {10}), at(66, 110)}});
  return self;
}

Node* QZPKBoardLayer::createRival(const QZPKRivalInfo& rival) {
  constexpr float kWidth = 60;
  const auto line = [](const std::string& words, TextLook look) {
    Label* label = text(words, look);
    // Cells are 63.5 apart and 60 wide, so a long name must shrink or it would run into the next
    // rival's.
    shrinkTo(*label, kWidth);
    return label;
  };
  Node* cell = Node::create();
  cell->setContentSize({kWidth, 92});
  // Copies the id instead of referring to `rival`, since the manager's list can change while the
  // button still exists.
  const auto tapped = [this, rid = rival.rid.raw()](Object*) { challenge(rid, false); };
  lay(*cell, {{line("获胜积分" + std::to_string(rival.roundScore), {10, kLightBrown}), at(30, 84)},
              {line(std::to_string(rival.power), {12, kRed}), at(30, 71)},
              {line(rival.name, {10}), at(30, 58)},
              {createFace(rival.roleId, rival.taoismType, tapped), at(30, 24).by(kCentre)}});
  return cell;
}

/// Returns the log of challenges, the newest on top. Some entries have a link to challenge the attacker in return.
Node* QZPKBoardLayer::createLog() {
  constexpr float kWidth = 232, kGap = 3;
  Node *frame = patch("frm_board_substrate.png", kLog), *all = Node::create();
  std::vector<Row> rows;
  // The height used so far, and thus the place of the next entry. Entries 14 and 28 high go to 0
  // and 17, and the whole log becomes 48 high, with a gap above the top one.
  float y = 0;
  for (const QZPKLogInfo& entry : pks().getPKLogList()) {  // oldest first, placed from the bottom up
    TextPieces::Pieces pieces{{entry.content, {.size = 12}}};
    // The link is a piece of the same text, so it follows directly after the words of the entry.
    // Its handler copies the attacker's id, because the entry doesn't belong to this board.
    if (entry.canBeAvenged())
      pieces.push_back({" [复仇]", {.size = 12, .color = kRed}, {}, [this, rid = entry.attackerRid.raw()](Object*) {
                          challenge(rid, true);
                        }});
    // Long entries wrap at this width, so their height is known only once the text exists.
    Node* line = TextPieces::create(pieces, kWidth);
    rows.push_back({line, at(0, y).by(kBottomLeft)});
    y += line->getContentSize().height + kGap;
  }
  all->setContentSize({kWidth, y});
  // The rows are placed only after the size is set, which is the sum of their heights and also
  // what the scroll view has to move.
  lay(*all, rows);
  // Eight less than the frame and placed 4 above its edge, which leaves 4 free at the top as well.
  lay(*frame, {{QZScrollView::createForReading({kWidth, kLog.height - 8}, all), at(10, 4)}});
  return frame;
}

void QZPKBoardLayer::askToRefresh(Object*) {
  // The question can outlive the board, so the answer holds it weakly and requests nothing once it
  // is gone.
  const auto refresh = [self = Weak<QZPKBoardLayer>(this)] {
    // Checked when the player agrees, not when the question opens, since the points may have been
    // spent in between.
    if (!canPay(QZStoreManager::REFRESH_PK_RIVALS)) return offerPoints();
    if (self) self->ask(true);
  };
  confirm("是否要花" + refreshPrice() + "进行刷新对手? ", refresh);
}

void QZPKBoardLayer::challenge(int rid, bool revenge) {
  // The callback does nothing, so this board isn't redrawn by the answer. It asks for fresh data
  // when it is next entered.
  ui::ask(
      *this, [=] { return pks().startPKGameWithRival(rid, revenge); }, [](const QZError*) {});
}

void QZPKBoardLayer::showPaths(Object*) { showOver(*this, QZKarmaRelationDescWindow::create()); }
