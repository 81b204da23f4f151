/*
 * Turns a hero into rows of captions and numbers below a level badge and an experience bar. init()
 * builds the badge, bar and labels once; show() fills them and replaces the whole table, whose
 * rows rowsOf() composes from kValues. The hero is not remembered, so show() has to be called
 * again after a change.
 */
#include "Classes/boards/role/role_values.h"

#include "Classes/account/player.h"
#include "Classes/boards/items/value_rows.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/heroes/hero.h"
#include "Classes/heroes/power.h"
#include "Classes/ui/values/percent_bar.h"

using namespace ui;

namespace {

using Sum = float (Hero::*)() const;
// The order here is the order on screen. Power and popularity go before these entries, so the
// kLong full rows are those two plus HP and MP, which have the longer "current / total" texts.
constexpr struct {
  const char* caption;
  std::string_view key;
  Sum sum;
  float (QZGameObj::*left)() const = nullptr;  // the current HP or MP, while the hero is on a map
} kValues[] = {
    {"生命", HP, &Hero::getSumHPBase, &QZGameObj::getHP},
    {"魔法", MP, &Hero::getSumMPBase, &QZGameObj::getMP},
    {"攻击", STR, &Hero::getSumStr},
    {"防御", DEF, &Hero::getSumDef},
    {"幸运", LUCK, &Hero::getSumLuck},
    {"魔抗", MAG_DEF, &Hero::getSumMagDefRate},
    {"暴击", CRITICAL, &Hero::getSumCritical},
    {"闪避", DODGE, &Hero::getSumDodge},
    {"回血", HP_RECOVER, &Hero::getSumHPRecover},
    {"回蓝", MP_RECOVER, &Hero::getSumMPRecover},
    {"豁免", IMMUNITY, &Hero::getSumImmunity},
    {"神力", GODPOWER, &Hero::getSumGodPower},
    {"暴伤", CRITICAL_EXTRA_DAMAGE, &Hero::getSumCriticalExtraDamage},
};
constexpr Color kValue{153, 56, 5};
constexpr float kWidth = 200, kLine = 23;
// With 2 + 13 rows, 4 take a line each and 11 in pairs take 6 lines: 10 * 23 = 230, plus 23 for
// the header, stays within the height of 255.
constexpr size_t kLong = 4;  // the first ones have a row each, the others stand in pairs

std::vector<ValueRow> rowsOf(const Hero& hero) {
  const QZRoleInfoDesc& desc = hero.getRoleInfoDesc();
  const auto row = [](const char* caption, std::string words) {
    return ValueRow{.key = {}, .caption = caption, .words = std::move(words), .color = kValue};
  };
  const int power = &hero == player().getHero() ? GET_CURRENT_ROLE_POWER() : desc.getPower();
  std::vector rows{row("战力", std::to_string(power)), row("人气", std::to_string(desc.getPopularity()))};
  // Null if the hero has no body or one of another kind, as dynamic_cast passes null through; the
  // rows then show the sums alone.
  const auto* body = dynamic_cast<const QZGameObj*>(static_cast<HeroBody*>(hero.getBody()));
  for (const auto& value : kValues) {
    std::string words = getAttributeValueInStr(value.key, (hero.*value.sum)());
    // The cast cuts the fraction: 87.9 of 300 reads "87 / 300".
    if (body && value.left) words.insert(0, std::to_string(static_cast<int>((body->*value.left)())) + " / ");
    rows.push_back(row(value.caption, words));
  }
  return rows;
}

}  // namespace

bool RoleValues::init() {
  setContentSize({kWidth, 255});
  bar_ = QZPercentBar::createWithSpriteBg({131, 10}, "pbar_role_info_exp_bg.png", "pbar_role_info_exp.png");
  Node* badge = picture("lab_level_bg.png");
  lay(*badge, {{level_ = text("", {13, kWhite}), at(kCentre)}});
  lay(*this, {{badge, at(kTopLeft, 0, -10).by(kLeft)},
              {bar_, at(kTopRight, -68, -10)},
              {exp_ = text("", {11, kWhite}), at(kTopRight, -68, -10)}});
  return true;
}

void RoleValues::show(const Hero& hero) {
  level_->setString("Lv " + std::to_string(hero.getLevel()));
  exp_->setString(std::to_string(hero.getEXP()) + "/" + std::to_string(hero.getEXPBase()));
  // A base of 0 gives an empty bar instead of a division by zero. The casts keep the fraction: 150
  // of 600 gives .25.
  bar_->setPercent(hero.getEXPBase() ? static_cast<float>(hero.getEXP()) / static_cast<float>(hero.getEXPBase()) : 0);

  replaceChild(*this, rows_, Node::create(), at(kTopLeft, 0, -23));
  const std::vector<ValueRow> rows = rowsOf(hero);
  const auto table = [&](auto from, auto to, int columns) {
    return ValueRows::create(nullptr, {from, to},
                             {.row = {kWidth / static_cast<float>(columns), kLine},
                              .columns = columns,
                              .ground = "lab_role_property_bg.png"});
  };
  // The paired table starts right below the long rows, at -23 * 4 = -92.
  lay(*rows_, {{table(rows.begin(), rows.begin() + kLong, 1), at(0, 0).by(kTopLeft)},
               {table(rows.begin() + kLong, rows.end(), 2), at(0, -kLine * kLong).by(kTopLeft)}});
}
