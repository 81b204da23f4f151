/*
 * Stacks a grey face, a coloured copy that a progress bar uncovers, and a shining one at the same
 * spot, with the HP and MP bars beside them. init() creates all parts, so the setters work only
 * after it.
 */
#include "Classes/battle/hud/role_info_bar.h"

#include "Classes/battle/hud/fight_bar.h"
#include "Classes/battle/hud/hud_number.h"
#include "Classes/ui/layout/layout.h"
#include "engine/draw/progress_bar.h"
#include "engine/motion/actions.h"

using namespace ui;

QZRoleInfoBar::QZRoleInfoBar() = default;
QZRoleInfoBar::~QZRoleInfoBar() = default;

bool QZRoleInfoBar::init(unsigned roleId, bool mirrored) {
  constexpr Color kCalm{150, 150, 150};
  const std::string face = "avatar_" + std::to_string(roleId);
  QZSprite* calm = picture(face + ".png");
  calm->setColor(kCalm);
  fury_ = ProgressBar::create(picture(face + ".png"));
  // With the midpoint at the bottom and a change rate in height only, the colour rises from the
  // lower edge of the face.
  fury_->setMidpoint({0, 0});
  fury_->setBarChangeRate({0, 1});
  shine_ = picture(face + "_light.png");
  shine_->setVisible(false);
  shine_->runAction(act::forever(act::sequence({act::scaleTo(.4f, 1.08f), act::scaleTo(.4f, 1)})));
  hp_ = QZFightBar::create({126, 13}, "pbar_role_hp.png", "pbar_role_hp_bg.png", 10);
  mp_ = QZFightBar::create({106, 10}, "pbar_role_mp.png", "pbar_role_mp_bg.png", 9);
  level_ = createHudNumber("", "fonts/font_2_l.fnt");

  constexpr float kWidth = 174, kBars = 43, kFace = 23;
  setContentSize({kWidth, 46});
  // Returns the place of a bar's left edge, where it is anchored. Mirrored, the bars end 43 before
  // the right edge: the HP bar, 126 wide, starts at 174 - 43 - 126 = 5.
  const auto bar = [&](Node& one, float y) {
    return at(mirrored ? kWidth - kBars - one.getContentSize().width : kBars, y);
  };
  const float x = mirrored ? kWidth - kFace : kFace;
  const Place head = at(x, kFace);
  lay(*this, {{hp_, bar(*hp_, 33)},
              {mp_, bar(*mp_, 20)},
              {picture("frm_role_avatar_bg.png"), head},
              {calm, head},
              {fury_, head},
              {shine_, head},
              {level_, at(x, 5)}});
  return true;
}

void QZRoleInfoBar::setLevel(unsigned level) { level_->setString("Lv" + std::to_string(level)); }
void QZRoleInfoBar::setHp(float now, float full) { hp_->setValue(now, full); }
void QZRoleInfoBar::setMp(float now, float full) { mp_->setValue(now, full); }

void QZRoleInfoBar::setHyperEnergy(float share, bool isHyper) {
  fury_->setPercentage(share * 100);
  // The shine pulses from the start and is merely hidden. It shows at a share of 1 or more, but
  // not during the hyper state.
  shine_->setVisible(share >= 1 && !isHyper);
}
