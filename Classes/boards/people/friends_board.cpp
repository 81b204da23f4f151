/*
 * Shows the player's friends and the actions on them. Opening the board hides the list and
 * requests it from the server; `update` then fills the rows and the counter, and runs again at
 * each event about a changed list. A tap on a row reaches `tapped` with the element's number and
 * opens either the player's window or the menu of actions. The actions to add and delete a friend
 * are registered here as static objects, separately from the board class, and work on whatever
 * board they are given.
 */
#include "Classes/app/global_manager.h"
#include "Classes/boards/people/face.h"
#include "Classes/boards/people/person_menu.h"
#include "Classes/boards/people/player_info_window.h"
#include "Classes/features/people/friend_manager.h"
#include "Classes/features/people/person.h"
#include "Classes/lib/server_time.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/lists/record_list.h"
#include "Classes/ui/texts/prompt_box.h"
#include "Classes/ui/windows/alert_frame_layer.h"
#include "Classes/ui/windows/answer.h"

using namespace ui;

namespace {

/// A friend in the list. A tap on the face opens the window about the player, the gear opens a menu of actions.
class QZFriendListCell : public RecordCell<Ref<Person>> {
 public:
  // The numbers serve as button tags and come back as `element` in `tapped`.
  enum Element : int { MENU = 1, PICTURE = 2 };
  static constexpr float kHeight = 80;
  Node& getMenuButton() const { return *menu_->getCore(); }

 protected:
  void build() override;
  void _updateInfo() override;

 private:
  Ref<Label> lines_;
  Ref<QZSingleButton> picture_, menu_;
};

/// The player's friends. From here, players add others by name, and open the ranking by popularity.
class QZFriendsBoardLayer final : public QZAlertFrameLayer {
 public:
  static QZFriendsBoardLayer* create() { return make<QZFriendsBoardLayer>(); }
  bool init() override;
  void onEnter() override;

 protected:
  void loadLayerResources() override;

 private:
  void update();
  void tapped(QZFriendListCell* cell, int element);
  void addFriend(Object*);
  void openRanking(Object*);

  Ref<RecordList<QZFriendListCell>> list_;
  Ref<Label> count_;
};

const Board registration({.kind = BOARD_FRIENDS, .create = QZFriendsBoardLayer::create, .sign = "btn_pop_friends.png"});

const PersonAction adds(QZCommonPopMenuLayer::BLOCK_FRIEND, [](Node& board, Person& who) {
  ask(
      board, [&who] { return friends().addFriend(who.getRid()); }, [](const QZError*) {});
});
// The ID is copied because the request is sent only after the player confirms, when `who` may no
// longer exist. The name is needed just for the question, which is put together at once.
const PersonAction deletes(QZCommonPopMenuLayer::BLOCK_DELETE, [](Node& board, Person& who) {
  confirm(board, "确定要删除好友“" + who.getName() + "”吗？", [&board, rid = who.getRid()] {
    ask(
        board, [rid] { return friends().delFriend(rid); }, [](const QZError*) {});
  });
});

constexpr Size kFrame{320, 274}, kList{285, 210};

/// The window to add a friend by name.
class QZFriendAddAlertLayer final : public QZAlertFrameLayer {
 public:
  bool init() override {
    if (!initWithFrameSize({280, 140})) return false;
    name_ = PromptBox::create({170, 35}, {.hint = "输入好友昵称", .signs = kHeroName.signs, .lack = "请输入好友昵称"});
    lay(getWindowNode(),
        {{picture("title_add_friend.png"), at(kTop)},
         {name_, at(kCentre, 0, 10).by(kCentre)},
         {button(1, "btn_common_green_s_2.png", "btn_text_confirm.png", {this, &QZFriendAddAlertLayer::add}, {{0, 2}}),
          at(kBottom, 0, 28)}});
    return true;
  }

 private:
  void add(Object*) {
    // An empty result means there is no name to send, so the window simply stays open.
    const std::string name = name_->ask();
    if (name.empty()) return;
    ask(
        *this, [&name] { return friends().addFriend(name); },
        [this](const QZError* error) {
          // After an error, the name stays in the box to be corrected. After a success, the box is
          // cleared for the next friend.
          if (!error) name_->clear();
        });
  }
  Ref<PromptBox> name_;
};

}  // namespace

// --- The row of a friend

void QZFriendListCell::build() {
  constexpr float kGear = 25;
  lines_ = text("", {.size = 12, .color = kLightBrown, .align = HorizontalAlignment::left});
  // The plate is 5 lower than the row, 75 of 80, which leaves a gap between neighbours.
  lay(*this, {{patch("frm_board_substrate.png", {getContentSize().width, kHeight - 5}), at(kCentre)},
              {lines_, at(kLeft, 62).by(kLeft)},
              {menu_ = element(button(MENU, "btn_bg_gear.png", "", {})), at(kRight, -kGear)}});
}

// Fills the row from its current data. The text is replaced in one string, and the face button is
// created anew, because its picture is chosen when the button is made.
void QZFriendListCell::_updateInfo() {
  const Person& person = *getData();
  const QZRoleInfoDesc& hero = person.getDesc();
  lines_->setString("昵　称：" + person.getName() + "\n等　级：" + std::to_string(hero.getRoleLevel()) + "\n战斗力：" +
                    std::to_string(hero.getPower()) + "\n人　气：" + std::to_string(hero.getPopularity()) +
                    "\n最近登录：" + qzGetTimeStringFormat8(person.getLastLoginTime()));
  replaceChild(*this, picture_, element(createFace(person, PICTURE)), at(kLeft, 32));
}

// --- The list of friends

void QZFriendsBoardLayer::loadLayerResources() {
  loadResources("interface/layers/layer_friends/layer_friends.plist");
  // The faces in the rows come from this sheet, so it has to be loaded before any row is built.
  loadResources(kFaces);
}

bool QZFriendsBoardLayer::init() {
  if (!initWithFrameSize(kFrame)) return false;
  list_ = RecordList<QZFriendListCell>::create(kList, "还没有好友");
  list_->onTap({this, &QZFriendsBoardLayer::tapped});
  count_ = text("好友：0/0", {13});
  lay(getWindowNode(),
      {{picture("title_friend_list.png"), at(kTop)},
       {list_, at(12, 40)},
       {patch("frm_board_substrate.png", {90, 24}), at(24, 20).by(kLeft)},
       {count_, at(30, 20).by(kLeft)},
       {button(4, "btn_popularity_rank.png", "", {this, &QZFriendsBoardLayer::openRanking}), at(kBottom, 10, 21)},
       {button(5, "btn_common_green_s_2.png", "btn_text_add_friend.png", {this, &QZFriendsBoardLayer::addFriend},
               {{0, 2}}),
        at(kBottomRight, -55, 21)}});
  // The event keeps the open board current, for example when the list changes while another window
  // lies over it.
  observe(this, QZ_EVENT_FRIEND_LIST_CHANGED, [this](Object*) { update(); });
  return true;
}

void QZFriendsBoardLayer::onEnter() {
  QZAlertFrameLayer::onEnter();
  // Hides the old rows until the answer arrives. `update` shows the list again.
  list_->setVisible(false);
  ask(
      *this, [] { return friends().requestMyFriendList(); },
      [this](const QZError* error) {
        // After an error, the board is still updated. Otherwise the list would stay hidden; now it
        // shows the friends that the manager holds.
        showError(error);
        update();
      });
}

// Reads everything from the manager and keeps no copy, so it can run at any time, both after the
// request and at an event. The rows and the counter come from the same list and agree.
void QZFriendsBoardLayer::update() {
  list_->setVisible(true);
  list_->show(friends().getFriends());
  count_->setString("好友：" + std::to_string(friends().getFriends().size()) + "/" +
                    std::to_string(friends().getFriendAmountMax()));
}

void QZFriendsBoardLayer::tapped(QZFriendListCell* cell, int element) {
  using M = QZCommonPopMenuLayer;
  Person& who = *cell->getData();
  // Only the picture is tested. The remaining element is the gear, whose button also tells the
  // menu where to open.
  if (element == QZFriendListCell::PICTURE) return showOver(*this, QZPlayerInfoAlertLayer::create(&who));
  openPersonMenu(*this, cell->getMenuButton(), who,
                 {M::BLOCK_PRIVATE_CHAT, M::BLOCK_POPULARITY, M::BLOCK_SPAR, M::BLOCK_DELETE});
}

void QZFriendsBoardLayer::addFriend(Object*) { showOver(*this, make<QZFriendAddAlertLayer>()); }
void QZFriendsBoardLayer::openRanking(Object*) { game().switchToBoard(BOARD_POPULARITY); }
