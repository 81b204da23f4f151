/*
 * Lets the player pick a hero, then either creates a role with it or enters the one that exists.
 * The avatars, the stage and the panel are built first, because `choose` writes to their frames,
 * nodes and labels. `choose` is the one place that switches heroes, both at the start and after a
 * tap. It keeps the hero in `chosen_`, which the buttons of the panel read when they are tapped.
 */
#include <algorithm>

#include "Classes/account/login_manager.h"
#include "Classes/account/scenes/hero_names.h"
#include "Classes/account/scenes/story_layer.h"
#include "Classes/account/scenes/title_view.h"
#include "Classes/app/game_states.h"
#include "Classes/app/notices.h"
#include "Classes/app/scenes/common_scene.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/data/fighters/skill_data.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/texts/prompt_box.h"
#include "engine/motion/actions.h"
#include "engine/motion/easing.h"

using namespace ui;

namespace {

/// The scene in which the player chooses one of five heroes. An existing role of that hero continues. A new role gets a
/// name first.
class QZCreateRoleSceneVer2 : public QZCommonScene {
 public:
  static QZCreateRoleSceneVer2* create() { return make<QZCreateRoleSceneVer2>(); }
  bool init() override;

 protected:
  void prepareResFiles() override;

 private:
  Node* createAvatars();
  Node* createPanel();
  void tellStory();
  void storyTold();
  void choose(int roleId);
  void heroTapped(Object* avatar);
  void makeRole(Object*);
  void enterRole(Object*);
  void back(Object*);

  // 0 until the first call of `choose`. Hero ids start at 1, so that call is never skipped as a
  // repetition.
  int chosen_ = 0;
  Ref<QZCGLayer> story_;
  Ref<Node> stage_, fresh_, owned_;  // the hero; the buttons for a new role, and those for an existing role
  Ref<Label> title_, words_, ownName_;
  Ref<PromptBox> nameBox_;
  std::vector<Ref<Node>> frames_;  // frames of the avatars; that of the chosen hero is visible
};

const Creator<Scene> registration(GameStates::SCENE_CREATE_ROLE, QZCreateRoleSceneVer2::create);

/// Descriptions of the five heroes.
constexpr const char* kHeroes[] = {"身手敏捷的棍术高手\n连招迅猛，擅长近身缠斗",
                                   "慈悲为怀的法术大师\n诵经施法，放出影身助战",
                                   "皮糙肉厚的巨锤力士\n护盾反伤，越战越勇", "行踪诡秘的巫术行者\n双兵切换，印记引爆",
                                   "来去如风的利爪刺客\n血量越低，攻击越高"};
constexpr Color kNotYet{90, 90, 90};

// Returns an empty string if the tables have no record of the hero, so callers can use the result
// without a check.
std::string nameOf(int roleId) {
  const auto* record = gameData().getData<QZRoleData>(static_cast<unsigned>(roleId));
  return record ? record->name : "";
}

/// Returns whether the player can choose a hero: it has skills, or the player already has a role with it. The ids of
/// its skills begin with its own id, in thousands.
bool canBeChosen(int roleId) {
  const auto& skills = gameData().queryDataListByType(INITIATIVE_SKILL_DATA);
  // Integer division drops the last three digits: a skill with the id 3012 counts for hero 3.
  // Skills alone aren't enough, since the hero needs a record, too.
  const bool fights = gameData().getData<QZRoleData>(static_cast<unsigned>(roleId)) &&
                      std::any_of(skills.begin(), skills.end(),
                                  [&](const auto& skill) { return static_cast<int>(skill->id) / 1000 == roleId; });
  // A hero that the player already has stays available even without skills, so that the role can
  // still be entered.
  return fights || login().findRoleOf(roleId);
}

}  // namespace

void QZCreateRoleSceneVer2::prepareResFiles() {
  preloadAndAddResFile(kTitleSheet);
  preloadAndAddResFile("interface/scenes/scene_create_role/scene_create_role.plist");
  preloadAndAddResFile("interface/role_avatar/role_avatar.plist");
  preloadWindowFiles();
}

bool QZCreateRoleSceneVer2::init() {
  if (!QZCommonScene::init()) return false;
  QZSprite* land = picture("create_role_bg.png");
  cover(*land);
  stage_ = Node::create();
  lay(*this, {{land, at(kCentre)},
              {stage_, atDesign(190, 130)},
              {createAvatars(), at(0, 0)},
              {createPanel(), atDesign(370, 165)},
              {button(0, "u_blue_btn.png", "u_txt_back.png", {this, &QZCreateRoleSceneVer2::back}),
               at(kBottomRight, -55, 24)}});
  // A hero requested through the login manager comes first, then that of the last role, then hero
  // 1. The request is reset to 0 afterwards, so it only applies to one visit of this scene.
  const RoleInfo* last = login().getLastRole();
  const int wanted = login().getHeroToCreate();
  choose(wanted ? wanted : last ? last->roleId : 1);
  login().setHeroToCreate(0);
  if (!last) tellStory();
  return true;
}

Node* QZCreateRoleSceneVer2::createAvatars() {
  auto* avatars = Menu::create();
  // Ids count from 1, but `frames_` from 0, so the frame of hero 3 is `frames_[2]`. Each avatar is
  // 52 lower than the one before: hero 1 is at 263, hero 5 at 55.
  for (int id = 1; id <= static_cast<int>(std::size(kHeroes)); ++id) {
    const std::string name = "avatar_" + std::to_string(id);
    MenuItem* face = MenuItem::create(picture(name + ".png"), picture(name + "_light.png"),
                                      {this, &QZCreateRoleSceneVer2::heroTapped});
    face->setTag(id);
    // The avatar is only darkened, not disabled. A tap must still reach `heroTapped`, which tells
    // the player that this hero isn't available yet.
    if (!canBeChosen(id)) face->getNormalImage()->setColor(kNotYet);
    frames_.push_back(picture("frm_high_lighted_while_itme_selected.png"));
    lay(*avatars, {{face, atDesign(50, 315 - 52 * static_cast<float>(id))},
                   {frames_.back(), atDesign(50, 315 - 52 * static_cast<float>(id))}});
  }
  return avatars;
}

/// Creates the panel with the hero's description, and with the button that creates or enters the role.
Node* QZCreateRoleSceneVer2::createPanel() {
  QZScale9Sprite* panel = patch("frm_board_bg_sec.png", {190, 240}, {16, 16});
  title_ = text("", {20});
  words_ = text("", {12, kBrown, 160});
  fresh_ = Node::create(), owned_ = Node::create();
  nameBox_ = PromptBox::create({150, 34}, kHeroName);
  nameBox_->suggest(randomHeroName());
  lay(*nameBox_, {{text(kHeroName.hint, {9, kLightBrown}), at(kRight, -6).by(kRight)}});
  ownName_ = text("", {16});
  const auto orange = [this](const char* words, void (QZCreateRoleSceneVer2::*tapped)(Object*)) {
    return button(0, "btn_common_orange_m.png", words, {this, tapped}, {0, 2});
  };
  // Both groups take the same place on the panel. `choose` shows exactly one of them.
  lay(*fresh_, {{nameBox_, at(0, 50)}, {orange("u_txt_create_role.png", &QZCreateRoleSceneVer2::makeRole), at(0, 0)}});
  lay(*owned_, {{ownName_, at(0, 50)}, {orange("u_txt_enter_game.png", &QZCreateRoleSceneVer2::enterRole), at(0, 0)}});
  lay(*panel, {{title_, at(kTop, 0, -32)},
               {words_, at(kTop, 0, -75)},
               {fresh_, at(kBottom, 0, 45)},
               {owned_, at(kBottom, 0, 45)}});
  return panel;
}

/// Shows the beginning of the story, for players without a role.
void QZCreateRoleSceneVer2::tellStory() {
  constexpr int kAboveAll = 100;
  story_ = QZCGLayer::create(1, 2, {this, &QZCreateRoleSceneVer2::storyTold});
  addChild(story_, kAboveAll);
}

void QZCreateRoleSceneVer2::storyTold() {
  constexpr float kSeconds = .5f;
  // Touches are turned off first, so the layer no longer reacts to taps during the half second in
  // which it fades. Cascading makes its children fade with it.
  story_->setTouchEnabled(false);
  story_->setCascadeOpacityEnabled(true);
  story_->runAction(act::sequence({act::fadeOut(kSeconds), act::removeSelf()}));
}

void QZCreateRoleSceneVer2::heroTapped(Object* avatar) {
  const int roleId = static_cast<Node*>(avatar)->getTag();
  if (canBeChosen(roleId)) return choose(roleId);
  notices().showGameTip(nameOf(roleId) + "尚未出山，敬请期待");
}

// Needs an id from 1 to 5, because it is used as an index into `kHeroes`. Choosing the current
// hero again does nothing, so its animation doesn't restart.
void QZCreateRoleSceneVer2::choose(int roleId) {
  if (chosen_ == roleId) return;
  chosen_ = roleId;
  for (size_t i = 0; i < frames_.size(); ++i) frames_[i]->setVisible(static_cast<int>(i) + 1 == roleId);
  QZSprite* hero = picture("role_figure_" + std::to_string(roleId) + ".png");
  // Scaling keeps the anchor in place. With the anchor at the bottom, the feet stay on the ground
  // while the body moves.
  hero->setAnchorPoint(kBottom);
  hero->runAction(
      act::forever(act::sequence({act::scaleTo(1.2f, 1.02f, .985f)->ease(ease::sineInOut()),
                                  act::scaleTo(1.2f, 1, 1)->ease(ease::sineInOut())})));  // the hero breathes
  stage_->removeAllChildren();
  lay(*stage_, {{hero, at(0, -95)}});
  // The stage springs from 85% to its full size, rather than the hero, whose own scale is already
  // driven by the breathing.
  stage_->setScale(.85f);
  stage_->runAction(act::scaleTo(.4f, 1)->ease(ease::elasticOut()));

  title_->setString(nameOf(roleId));
  words_->setString(kHeroes[roleId - 1]);
  // Null if the player has no role with this hero. The pointer therefore also decides which
  // buttons are visible.
  const RoleInfo* owned = login().findRoleOf(roleId);
  fresh_->setVisible(!owned);
  owned_->setVisible(owned);
  if (owned) ownName_->setString(owned->name + " Lv." + std::to_string(owned->level));
}

void QZCreateRoleSceneVer2::makeRole(Object*) {
  const std::string name = nameBox_->ask();
  // Without a name, nothing is sent and the player stays on the panel.
  if (name.empty()) return;
  ask(
      *this, [&] { return login().createNewRole(chosen_, name), Sent(true); },
      [this](const QZError* error) {
        // After any error, the box gets a new suggestion, so the player can try again at once.
        if (error) nameBox_->suggest(randomHeroName());  // the name may be taken
      });
}

// The result of `findRoleOf` is used without a check. This relies on the button being visible only
// after `choose` has found a role for the hero.
void QZCreateRoleSceneVer2::enterRole(Object*) { login().enterWithRole(login().findRoleOf(chosen_)->rid); }

void QZCreateRoleSceneVer2::back(Object*) { gameStates().setState(GameStates::STATE_LOGIN); }
