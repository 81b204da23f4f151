/*
 * Builds the title screen and keeps it in step with the login manager. init creates empty labels
 * and two rows of buttons, then showServer and showAccount fill them from login(). Later events
 * call the same methods again, so the scene holds no copy of the server or account data. Taps
 * arrive in tapped, which tells the buttons apart by tag and hands the work to login(). The
 * request for the servers waits until the transition has ended, and quiet_ can suppress it.
 */
#include "Classes/account/login_manager.h"
#include "Classes/account/scenes/role_slots.h"
#include "Classes/account/scenes/server_list.h"
#include "Classes/account/scenes/title_view.h"
#include "Classes/app/game_states.h"
#include "Classes/app/scenes/common_scene.h"
#include "Classes/app/sound_manager.h"
#include "Classes/lib/app_config.h"
#include "Classes/lib/texts.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/frames/backgrounds.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/texts/underline_label.h"
#include "Classes/ui/windows/about_alert_layer.h"

using namespace ui;

namespace {

/// The title screen. The player chooses a server and signs in, as a guest or with an account.
class QZLoginScene : public QZCommonScene {
 public:
  static QZLoginScene* create() { return make<QZLoginScene>(); }
  bool init() override;
  /// Sets whether the scene skips the request for the list of servers.
  void ignoreSignInActionOnEnter(bool ignore) { quiet_ = ignore; }
  void onEnterTransitionFinished() override;

 protected:
  void prepareResFiles() override;

 private:
  // These values are the tags of the buttons, and tapped switches on them. A new button needs its
  // own value and its own case, or it falls into the default branch, which forgets the account.
  enum Button { guest, account, start, switchAccount, roles, options };
  void tapped(Object* button);
  void showServer(Object* = nullptr);
  void showAccount();
  void showRoles(Object*);
  void openServerList(Object*);

  Ref<Label> server_, state_, account_, announcement_;
  Ref<Node> newcomer_, known_;  // buttons for a device without an account, and with one
  bool quiet_ = false;
};

// Makes this scene's create function known for SCENE_LOGIN, during static initialisation.
const Creator<Scene> registration(GameStates::SCENE_LOGIN, QZLoginScene::create);

constexpr Color kInk{24, 44, 78};

// White words with a dark outline, for the labels that show the server, its state and the account.
Label* light(std::string_view words, float size) {
  Label* label = text(words, {size, kWhite});
  label->setOutline(TextOutline{kInk, .7f});
  return label;
}

}  // namespace

void QZLoginScene::prepareResFiles() {
  preloadAndAddResFile(kTitleSheet);
  preloadAndAddResFile("interface/role_avatar/role_avatar.plist");
  preloadWindowFiles();
}

bool QZLoginScene::init() {
  if (!QZCommonScene::init()) return false;
  // Both helpers send the tap to the same handler. They differ in the plate, and large also passes
  // an offset for the words.
  const auto small = [this](Button tag, const char* words) {
    return button(tag, "u_blue_btn.png", words, {this, &QZLoginScene::tapped});
  };
  const auto large = [this](Button tag, const char* words) {
    return button(tag, "btn_common_orange_m.png", words, {this, &QZLoginScene::tapped}, {0, 2});
  };
  QZScale9Sprite* plate = patch("u_blue_frm.png", {230, 34}, {14, 14});
  // The labels start empty. They must exist before showServer and showAccount run at the end of
  // init, because those write to them without a check.
  server_ = light("", 15), state_ = light("", 12), account_ = light("", 12), announcement_ = text("", {12, kInk});
  lay(*plate, {{server_, at(kCentre, -20, 0)}, {state_, at(kRight, -14, 0).by(kRight)}});
  auto* about = createLink(
      "关于", [this](Object*) { addChild(QZAboutAlertLayer::create()); }, 14);
  about->setColor(kInk), about->setUnderLineColor(kInk);
  // Both rows are laid at the same spot above the bottom edge. showAccount makes exactly one of
  // them visible, so they don't overlap on the screen.
  newcomer_ = Node::create(), known_ = Node::create();
  lay(*newcomer_, {{large(guest, "u_txt_guest.png"), at(-70, 0)}, {large(account, "u_txt_account.png"), at(70, 0)}});
  lay(*known_, {{large(start, "u_txt_start_game.png"), at(0, 0)},
                {small(switchAccount, "u_txt_switch_account.png"), at(-130, 0)},
                {small(roles, "u_txt_roles.png"), at(130, 0)}});
  lay(*this,
      {{TitleView::create(), at(0, 0)},
       {QZLogoSpr::create(), at(kCentre, 0, 70)},
       {Menu::create({MenuItem::create(plate, nullptr, {this, &QZLoginScene::openServerList})}), at(kBottom, 0, 118)},
       {newcomer_, at(kBottom, 0, 68)},
       {known_, at(kBottom, 0, 68)},
       {announcement_, at(kBottom, 0, 37)},
       {button(options, "btn_pop_option.png", {}, {this, &QZLoginScene::tapped}), at(kTopRight, -28, -28)},
       {account_, at(kTopLeft, 12, -10).by(kTopLeft)},
       {about, at(kBottomRight, -10, 26).by(kBottomRight)},
       {text("版本 " + std::string(getAppVersion()), {10, kInk}), at(kBottomRight, -10, 8).by(kBottomRight)}});
  // The manager's events drive the view from here on: a changed server redraws the plate and the
  // announcement, and a wish for the roles opens the slots.
  observe(this, QZ_EVENT_SERVER_INFO_CHANGED, &QZLoginScene::showServer);
  observe(this, QZ_EVENT_ROLES_WANTED, &QZLoginScene::showRoles);
  observe(this, QZ_EVENT_LOGIN_DONE, [this](Object*) { showAccount(); });  // the role may still fail to load
  // Coming back from the creation of a role, the scene doesn't ask for the servers again. This
  // assignment overwrites the flag, so ignoreSignInActionOnEnter has an effect only when called
  // after init.
  quiet_ = gameStates().getPreviousState() == GameStates::STATE_CREATE_ROLE;
  // The events report later changes, so the present state has to be drawn once by hand.
  showServer();
  showAccount();
  return true;
}

void QZLoginScene::onEnterTransitionFinished() {
  QZCommonScene::onEnterTransitionFinished();
  sounds().playBgm("MainBgm", true);
  // quiet_ is read here and not in init, which leaves the creator of the scene time to set it.
  if (!quiet_) login().requestServerInfo();
}

void QZLoginScene::showServer(Object*) {
  // Null while no server is known. The plate then shows a searching text and an empty state, and
  // the colour stays as it was.
  const ServerInfo* server = login().getServer();
  constexpr float kNameRoom = 130;  // room for the server's name, beside its state
  constexpr size_t kLongestNews = 24;
  server_->setString(server ? server->name : "正在寻找服务器…");
  // Must follow setString, because the fit depends on the name that was just set.
  shrinkTo(*server_, kNameRoom);
  // The state is used as an index into kStates, so it has to stay within that table.
  state_->setString(server ? ServerInfo::kStates[server->state].words : "");
  if (server) state_->setColor(ServerInfo::kStates[server->state].color);
  const std::string& news = login().getAnnouncement();
  // The announcement board shows the rest.
  announcement_->setString(qzShortenText(news.substr(0, news.find('\n')), kLongestNews));
}

void QZLoginScene::showAccount() {
  const bool known = login().hasAccount();
  newcomer_->setVisible(!known);
  known_->setVisible(known);
  const std::string& name = login().getAccountName();
  // Three cases: no account leaves the label empty, an account without a name reads as a guest,
  // and otherwise the name is shown.
  account_->setString(!known ? "" : "账号：" + (name.empty() ? "游客" : name));
}

void QZLoginScene::tapped(Object* sender) {
  switch (static_cast<Node*>(sender)->getTag()) {
    case guest:
      return login().signInAsGuest();
    case account:
      return login().signInWithPlatform();
    case start:
      return login().start(false);
    case roles:
      return login().start(true);
    case options:
      return showOver(*this, Board::create(BOARD_OPTIONS));
    // Reached by switchAccount, which has no case of its own. The buttons are redrawn at once, so
    // the newcomer's row appears as soon as hasAccount turns false.
    default:
      login().forgetAccount();
      showAccount();
  }
}

void QZLoginScene::showRoles(Object*) {
  // Without roles the layer gets the title for new ones. The slots themselves are the same in both
  // styles.
  addChild(QZSaveLoadLayer::create(login().getRoles().empty() ? QZSaveLoadLayer::NEW_SAVE_DATA
                                                              : QZSaveLoadLayer::LOAD_SAVE_DATA));
}

void QZLoginScene::openServerList(Object*) {
  // Before the list has arrived a tap does nothing, rather than opening an empty window.
  if (!login().getServers().empty()) addChild(ServerListLayer::create());
}
