/*
 * Draws the artifact as an animated figure with name, level and attribute table, and lets the
 * player mount or dismount. init builds the parts without a hero; updateInfo then picks the hero
 * and fills them in, so it has to run before the buttons are used. ride changes the hero's state
 * and plays a transition, and when an animation finishes the delegate calls showAtRest, which
 * derives figure and buttons from that state again.
 */
#include "Classes/boards/artifact/artifact_display.h"

#include "Classes/boards/artifact/artifact_parts.h"
#include "Classes/boards/chat/show_in_chat.h"
#include "Classes/boards/items/value_rows.h"
#include "Classes/items/artifact/artifact_item.h"
#include "Classes/items/artifact/artifact_obj.h"
#include "Classes/pictures/skeleton_animation.h"
#include "Classes/ui/layout/ask.h"

using namespace ui;

namespace {

// Ten attributes in two columns make five rows of 17, or 85, which fits the 92 of kValues.
constexpr Size kSize{200, 246}, kFigure{200, 118}, kValues{200, 92};
constexpr std::string_view kKeys[] = {HP,       HP_RECOVER, MP,       MP_RECOVER, STR,
                                      IMMUNITY, DEF,        GODPOWER, CRITICAL,   MAG_DEF};  // in two columns

enum Motion { RESTS, CARRIES, PUT_ON, PUT_OFF };
const QZSkeletonAnimation::KeyMap kMotions{
    {RESTS, {"stateoff", true}}, {CARRIES, {"stateon", true}}, {PUT_ON, {"puton"}}, {PUT_OFF, {"putoff"}}};

constexpr const char* kRules = R"(上古之灵物，蕴含着神秘力量
1、当培养到三阶之时，将会开启神秘的飞行乘骑功能
2、当培养到六阶之时，将可乘灵物翱翔天际
3、在副本内，上仙释放技能，法宝，无双，攻击，受到攻击都会解除御剑状态，而当脱离战斗状态5S之后就会自动回复御剑状态
4、在PK，昆仑山的轮回长廊中，不可进入御剑状态)";

}  // namespace

bool QZArtifactDisplayLayer::init() {
  setContentSize(kSize);
  setCascadeColorEnabled(true);
  figure_ = QZSkeletonAnimation::createWithAnimationKeyMap("skeleton/509100.json", kMotions);
  // Without the skeleton there is nothing to animate, so the layer fails before it uses the
  // figure.
  if (!figure_) return false;
  figure_->setDelegate(this);

  // One character of size 12 fills a width of 13, so the level's name wraps after each sign and
  // reads from top to bottom.
  constexpr float kOneSign = 13;
  Node *ground = patch("frm_board_substrate.png", kFigure), *plate = picture("frm_spirit_artifact_name_bg.png");
  lay(*plate, {{level_ = text("", {.size = 12, .color = kWhite, .width = kOneSign}), at(kCentre)}});
  Node* name = patch("progress_bg.png", {110, 20});
  lay(*name, {{name_ = text("", {12, kWhite}), at(kCentre)}});
  lay(*ground,
      {{figure_, at(kBottom, -12, 30)}, {plate, at(kRight, -6).by(kRight)}, {name, at(kBottom, -12, 6).by(kBottom)}});

  // hero_ is read at the tap, not here, where it is still null.
  const auto show = [this](Object*) { showInChat(QZArtifactItem::create(&hero_->getRoleInfoDesc().getArtifact())); };
  // Both buttons call ride, which finds the direction from the hero's state. They share one place,
  // and showAtRest leaves one of them visible.
  const auto green = [this](const char* title) {
    return button(0, "btn_common_green_m_2.png", title, {this, &QZArtifactDisplayLayer::ride});
  };
  use_ = green("btn_text_use_artifact.png");
  unuse_ = green("btn_text_unuse_artifact.png");
  lay(*this, {{ground, at(kTop).by(kTop)},
              {patch("frm_board_substrate.png", kValues), at(kBottom, 0, 32).by(kBottom)},
              {button(0, "btn_show_pet.png", "", show), at(kTopLeft, 26, -17)},
              {use_, at(kBottom, -10, 14)},
              {unuse_, at(kBottom, -10, 14)},
              {button(0, "btn_text_aritfact_about_ver2.png", "", {this, &QZArtifactDisplayLayer::explain}),
               at(kBottom, 45, 14)}});
  return true;
}

void QZArtifactDisplayLayer::updateInfo() {
  // Looked up at each update, since the hero in a fight may differ from the player's own.
  hero_ = &artifactHero();
  const QZArtifactObj& artifact = hero_->getRoleInfoDesc().getArtifact();
  name_->setString(artifact.getName());
  level_->setString(artifact.getLevelName());
  // Skins are named after the core's item id. Without a core the figure keeps the skin it has.
  if (const QZItem* core = artifact.getCore()) figure_->setSkin(std::to_string(core->getData()->id));
  showAtRest();

  std::vector<ValueRow> rows;
  for (const std::string_view key : kKeys)
    rows.push_back({.key = key, .words = artifactValueInStr(key, artifact.getSumAttribute(key))});
  // The old table is replaced as a whole. Its centre is at 32 + 92 / 2 = 78, the middle of the
  // panel that starts at 32.
  replaceChild(*this, values_,
               ValueRows::create(nullptr, rows, {.row = {kValues.width / 2 - 4, 17}, .columns = 2, .size = 12}),
               at(kBottom, 0, 32 + kValues.height / 2).by(kCentre));
}

void QZArtifactDisplayLayer::showAtRest() {
  const bool rides = hero_->getUseArtifact();
  const bool canRide = hero_->getRoleInfoDesc().getArtifact().getArtifactLevel() >= QZArtifactObj::RIDING_LEVEL;
  figure_->setAnimationByKey(rides ? CARRIES : RESTS);
  use_->setVisible(!rides);
  unuse_->setVisible(rides);
  // Grey is just the look; ride checks the level itself and explains the refusal.
  for (QZSingleButton* button : {use_.get(), unuse_.get()}) button->setGray(!canRide);
}

void QZArtifactDisplayLayer::ride(Object*) {
  // Read before the switch, so below it still means the old state: true leads to PUT_OFF.
  const bool rides = hero_->getUseArtifact();
  if (hero_->getRoleInfoDesc().getArtifact().getArtifactLevel() < QZArtifactObj::RIDING_LEVEL)
    return showTip("达到三式才可御剑");
  // A refused switch leaves figure and buttons as they are.
  if (!hero_->setUseArtifact(!rides)) return showTip("御剑效果冷却中，无法入鞘~");
  // This swaps the buttons but also starts a resting motion, so the transition has to be set after
  // it. The other way round, the transition would be replaced at once.
  showAtRest();
  figure_->setAnimationByKey(rides ? PUT_OFF : PUT_ON);
}

void QZArtifactDisplayLayer::explain(Object*) { showArtifactRules(*this, kRules); }
