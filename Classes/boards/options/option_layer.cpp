/*
 * Builds the options window from one table of buttons and handles their taps. The style, chosen
 * from the game's state or by the caller, decides which rows of the table appear and how high the
 * window is. Taps meet in `onOptionButtonTouched`: switches change a setting at once, while
 * leaving for the main scene or the world map first goes through a question in `askToLeave`, whose
 * answer arrives in `answered`. The scene itself is left by the delegate, which `onEnter` takes
 * from the parent node if none was set.
 */
#include "Classes/boards/options/option_layer.h"

#include "Classes/account/hiring.h"
#include "Classes/account/player.h"
#include "Classes/account/save_load_manager.h"
#include "Classes/app/global_manager.h"
#include "Classes/app/sound_manager.h"
#include "Classes/levels/level_manager.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/windows/alert_layer.h"
#include "Classes/ui/windows/answer.h"

using namespace ui;

namespace {

// Picks the style for the current state. The order matters: a running fight wins over the guild's
// town and the title screen, and the town is what remains. The window delegate is null here, so
// `onEnter` looks for one in the parent.
QZBoardProtocol* create() {
  using G = GameStates;
  const G::GLOBAL_STATE state = game().getState();
  const bool inGuildTown = state == G::STATE_TO_GUILD_TOWN || state == G::STATE_GUILD_TOWN;
  return QZOptionLayer::createWithStyle(game().getFight()    ? QZOptionLayer::STYLE_BATTLE
                                        : inGuildTown        ? QZOptionLayer::STYLE_GUILD_TOWN
                                        : game().isInLogin() ? QZOptionLayer::STYLE_LOGIN
                                                             : QZOptionLayer::STYLE_TOWN,
                                        nullptr);
}
const Board registration(
    {.kind = BOARD_OPTIONS, .create = create, .sign = "btn_pop_option.png", .inFights = true, .kept = true});

// --- The buttons

using O = QZOptionLayer;
// One bit for each style, so that a row can name several: `BATTLE` is 1 << 1 = 2, `TOWN` 4 and
// `GUILD_TOWN` 16. The title screen has no name here and gets only the rows marked `EVERYWHERE`.
enum Where : unsigned {
  BATTLE = 1 << O::STYLE_BATTLE,
  TOWN = 1 << O::STYLE_TOWN,
  GUILD_TOWN = 1 << O::STYLE_GUILD_TOWN,
  EVERYWHERE = ~0u,
};

/// The buttons, with their distance from the window's middle. A switch has two titles. Those of music and sound say
/// what the next tap does, those of the controls name the current layout.
constexpr struct {
  O::TAG tag;
  unsigned where;
  Point place;
  // A wide button has the whole plate and a title at full size. Others have half a plate and a
  // title scaled by `kSmallTitle`.
  bool wide;
  const char *title, *otherTitle = nullptr;
} kButtons[] = {
    {O::TAG_MUSIC, EVERYWHERE, {-43, 73}, false, "btn_text_off_bgm.png", "btn_text_on_bgm.png"},
    {O::TAG_SOUND, EVERYWHERE, {43, 73}, false, "btn_text_off_sfx.png", "btn_text_on_sfx.png"},
    {O::TAG_CALL_BOARD, EVERYWHERE, {-43, 23}, false, "btn_text_call_board.png"},
    {O::TAG_STRATEGY, EVERYWHERE, {43, 23}, false, "btn_text_strategy.png"},
    {O::TAG_WORLD_MAP, BATTLE, {-44, -27}, false, "btn_text_return_to_world_map.png"},
    {O::TAG_CONTROL, BATTLE, {44, -27}, false, "btn_text_control_one.png", "btn_text_control_two.png"},
    {O::TAG_HOME_TOWN, GUILD_TOWN, {0, -27}, true, "btn_text_return_to_home_tow.png"},
    {O::TAG_MAIN_SCENE, BATTLE | GUILD_TOWN, {0, -77}, true, "btn_text_return_to_main_scene.png"},
    {O::TAG_MAIN_SCENE, TOWN, {0, -27}, true, "btn_text_return_to_main_scene.png"},
};
constexpr float kWidth = 228;
constexpr Point kTitleOffset{0, 3};
constexpr float kSmallTitle = .78f;  // four characters must fit on half a button

/// The window's height, and how far its buttons move down. Styles with fewer rows have a lower window.
struct Room {
  float height, lower;
};
// `lower` keeps the remaining rows centred in the lower window. On the title screen, the rows at
// 73 and 23 move down by 48 to 25 and -25. In the town, 73, 23 and -27 become 50, 0 and -50.
constexpr Room roomFor(O::OPTION_STYLE style) {
  return style == O::STYLE_LOGIN ? Room{150, 48} : style == O::STYLE_TOWN ? Room{200, 23} : Room{243, 0};
}

// A narrow plate is 2 less than half of the whole picture, so two of them side by side leave 4 of
// its width free. The picture is created once more only to measure it.
Node* plate(bool wide) {
  constexpr std::string_view kPlate = "btn_common_green_l.png";
  if (wide) return picture(kPlate);
  const Size whole = picture(kPlate)->getContentSize();
  return patch(kPlate, {whole.width / 2 - 2, whole.height}, {8, 8});
}

// Builds one state of a switch. `look` runs twice because each look needs nodes of its own. The
// colour cascades, so the darker tint of the second look also covers the title laid on the plate.
MenuItem* switchState(const char* title) {
  const auto look = [&](Color tint) {
    Node* half = plate(false);
    half->setCascadeColorEnabled(true);
    half->setColor(tint);
    QZSprite* words = picture(title);
    words->setScale(kSmallTitle);
    lay(*half, {{words, at(kCentre, kTitleOffset.x, kTitleOffset.y)}});
    return half;
  };
  return MenuItem::create(look(kWhite), look({200, 200, 200}));
}

// --- The titles of the buttons

/// Returns whether the fight is in a level of the guild. From there, the player returns to the guild's town.
bool leadsToGuildTown() { return levels().belongsToGuild(static_cast<int>(game().getCurrentLevelId())); }

const char* titleOf(O::TAG tag, const char* usual) {
  return tag == O::TAG_WORLD_MAP && leadsToGuildTown() ? "btn_text_return_guild_town.png" : usual;
}

/// Returns which of its two titles a switch shows.
int stateOf(O::TAG tag) {
  // Index 1 stands for music or sound being off, and then shows the title that offers to turn it
  // on. `onOptionButtonTouched` relies on the same meaning. For the controls, index 1 is layout
  // type 1.
  switch (tag) {
    case O::TAG_MUSIC:
      return !sounds().getBgmSwitch();
    case O::TAG_SOUND:
      return !sounds().getSfxSwitch();
    default:
      return player().getStickUnitPosType() == 1;
  }
}

}  // namespace

bool QZOptionLayer::initWithStyle(OPTION_STYLE style, QZWndLayerDelegate* delegate) {
  const Room room = roomFor(style);
  if (!initWithFrameSize({kWidth, room.height})) return false;
  style_ = style;
  setDelegate(delegate);
  const QZSingleButton::Handler touched{this, &QZOptionLayer::onOptionButtonTouched};
  for (const auto& row : kButtons) {
    // The shift binds tighter than `&`, so this tests the bit of the style. `TAG_MAIN_SCENE` has
    // two rows with separate bits: in the town, 4 misses 2 | 16 and matches only the second row,
    // so the button appears once.
    if (!(row.where & 1 << style)) continue;
    const Place place = at(kCentre, row.place.x, row.place.y - room.lower);
    if (row.otherTitle) {
      auto* toggle = ToggleItem::create({switchState(row.title), switchState(row.otherTitle)}, touched);
      toggle->setSelectedIndex(stateOf(row.tag));
      toggle->setTag(row.tag);
      // The menu around the toggle lies at the window's origin, so the toggle can take its
      // position in the window's coordinates.
      toggle->setPosition(place.in(getWindowNode()));
      lay(getWindowNode(), {{Menu::create({toggle}), at(0, 0)}});
    } else {
      const float scale = row.wide ? 1 : kSmallTitle;
      auto* button = QZSingleButton::createWithDarkenSelectedEffect(
          row.tag, plate(row.wide), picture(titleOf(row.tag, row.title)), touched, {}, {scale, scale});
      button->setLabelOffset(kTitleOffset);
      lay(getWindowNode(), {{button, place}});
    }
  }
  return true;
}

// The parent is known only now, not in `initWithStyle`, so missing delegates are looked up here.
// Those already set are kept, and a parent without the interface leaves null, which the handlers
// check for.
void QZOptionLayer::onEnter() {
  if (!getDelegate()) setDelegate(dynamic_cast<QZWndLayerDelegate*>(getParent()));
  if (!getGoBackToSceneDelegate()) setGoBackToSceneDelegate(dynamic_cast<QZGoBackToSceneDelegate*>(getParent()));
  PaperWindow::onEnter();
  setVisible(true);
  // Ends an animation still running on the window, so that it can't mix with the new one.
  getWindowNode().stopAllActions();
  springOpen(getWindowNode(), .8f, .5f);
}

void QZOptionLayer::onOptionButtonTouched(Object* sender) {
  const auto* item = static_cast<MenuItem*>(sender);
  const auto tag = static_cast<TAG>(item->getTag());
  const auto* toggle = dynamic_cast<const ToggleItem*>(item);
  // For a switch, index 1 means off, as in `stateOf`. Plain buttons fail the cast and give false,
  // which is used only for music and sound.
  const bool off = toggle && toggle->getSelectedIndex() == 1;
  switch (tag) {
    case TAG_MAIN_SCENE:
    case TAG_WORLD_MAP:
      return askToLeave(tag);
    case TAG_HOME_TOWN:
      if (QZGoBackToSceneDelegate* place = getGoBackToSceneDelegate()) place->willReturnToHomeTown(this);
      return;
    case TAG_CONTROL:
      return switchControl();
    case TAG_CALL_BOARD:
      if (style_ == STYLE_LOGIN) return readNews();
      if (QZWndLayerDelegate* owner = getDelegate()) owner->onComponentTouchedByTag(this, tag);
      return;
    case TAG_MUSIC:
      return sounds().setBgmSwitch(!off);
    case TAG_SOUND:
      return sounds().setSfxSwitch(!off);
    case TAG_STRATEGY:
      return game().openStrategyWebView(0, 0, 0);
  }
}

/// Opens the news on the title screen. The town still opens its own news later.
void QZOptionLayer::readNews() {
  // The flag is read before the news opens and written back afterwards, so showing the news here
  // leaves it unchanged. After `closeWindow`, the method uses only this local and the game, no
  // member of the window.
  const bool later = game().getToShowCallBoardWhenEnterWorldMapOrTown();
  closeWindow();
  game().showCallBoard(nullptr);
  game().setToShowCallBoardWhenEnterWorldMapOrTown(later);
}

void QZOptionLayer::switchControl() {
  // Type 0 becomes 1, and every other value becomes 0. The player's data and the saved setting are
  // updated before the delegate hears of it, so it can already read the new layout.
  const int type = player().getStickUnitPosType() == 0;
  player().setStickUnitPosType(type);
  saves().saveControlSwitchSetting(type == 1);
  if (QZWndLayerDelegate* owner = getDelegate()) owner->onComponentTouchedByTag(this, TAG_CONTROL);
}

// --- Leaving the scene

void QZOptionLayer::askToLeave(TAG way) {
  constexpr int kZ = 7002;
  const char* question = way == TAG_MAIN_SCENE ? "确定要放弃当前游戏\n并返回开始界面?"
                         : leadsToGuildTown()  ? "确定要放弃当前游戏\n并返回仙盟村庄?"
                                               : "确定要放弃当前游戏\n并返回世界地图?";
  auto* alert = QZAlertLayer::createWithTextAndConfirmBtn(question, nullptr, false);
  if (hiring().getIsUsingHireRole()) alert->addLinearSubview(text("（*当前雇佣兵将会离开） ", {13, {235, 0, 23}}));
  // The alert becomes a child of the parent, not of this window, so the window may be gone when
  // the answer comes. The weak reference then turns the answer into nothing.
  onAnswer(*alert, [self = Weak(this), way](int tag) {
    if (self) self->answered(way, tag == QZAlertLayer::TAG_OK);
  });
  // The options stay hidden and disabled while the question is open. `answered` undoes both if the
  // player stays.
  setEnabled(false);
  setVisible(false);
  getParent()->addChild(alert, kZ, way);
}

// Without a delegate, nothing leaves the scene. For the main scene, the delegate is called before
// the window closes, because it receives this window as its argument.
void QZOptionLayer::answered(TAG way, bool leave) {
  QZGoBackToSceneDelegate* place = getGoBackToSceneDelegate();
  if (!leave) {
    setVisible(true);
    setEnabled(true);
  } else if (way == TAG_WORLD_MAP) {
    if (place) place->willReturnToWorldMap(this);
  } else {
    if (place) place->willReturnToMainScene(this);
    closeWindow();
  }
}
