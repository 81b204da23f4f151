/*
 * Shows a pet's talents, the bars of its innate values and an offer to reset them. `init` makes
 * the bars, the offer and the buttons once; `show` passes a new pet to them and rebuilds the
 * talents, whose numbers are fixed when their rows are made. The windows for details, help and
 * rejuvenation open over the page.
 */
#include "Classes/boards/pets/all/pet_prop_info_layer.h"

#include "Classes/boards/items/value_rows.h"
#include "Classes/boards/pets/all/pet_look.h"
#include "Classes/boards/pets/growth/baptize_window.h"
#include "Classes/boards/pets/pet_item_info_layer.h"
#include "Classes/boards/pets/reset_offer.h"
#include "Classes/pets/pet_item.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/windows/easy_info_alert_layer.h"

using namespace ui;

namespace {

constexpr std::string_view kHelp =
    "• 悟性：影响宠物可学习的技能数。 <br>"
    "• 根骨：影响宠物技能的持续时间。 <br>"
    "• 灵力：影响宠物技能的威力。 <br>"
    "• 寿命：寿命为0时宠物不能出战。 <br>"
    "• 生命资质：影响宠物每次升级提升的生命值。 <br>"
    "• 魔法资质：影响宠物每次升级提升的魔法值。 <br>"
    "• 攻击资质：影响宠物每次升级提升的攻击力。 <br>"
    "• 防御资质：影响宠物每次升级提升的防御力。 ";

}  // namespace

bool QZPetPropInfoLayer::init() {
  // The board is asked for at the tap and not during `init`, when the page may not belong to one
  // yet.
  const auto baptize = [this](Object*) { showOver(*this, QZPetBaptizeLayer::create(getSuperBoardFrame())); };
  auto* help = button(2, "btn_help.png", "", {this, &QZPetPropInfoLayer::showHelp});
  help->setScale(.7f);
  lay(*this, {{bars_ = ValueBars::create(innateValueBars(), 185), at(222, 84).by(kBottomLeft)},
              {reset_ = ResetOffer::create(ResetOffer::kAttributes), at(232, 26).by(kBottomLeft)},
              {button(1, "btn_common_green_s_2.png", "btn_text_baptize_ver2.png", baptize), at(290, 190)},
              {help, at(370, 190).by(kCentre)}});
  return true;
}

// Needs a pet: the talents are read from it directly. `pet_` is kept for `describe`, which runs
// later, at a tap.
void QZPetPropInfoLayer::show(Pet* pet) {
  pet_ = pet;
  bars_->show(pet);
  reset_->show(pet);
  const auto talent = [](const char* caption, float value) {
    // The cast cuts off the fraction, so a talent of 7.9 is shown as 7.
    return ValueRow{.key = {}, .caption = caption, .words = std::to_string(static_cast<int>(value))};
  };
  Node* rows = ValueRows::create(nullptr,
                                 {talent("悟性 ", pet->getComprehension()), talent("根骨", pet->getBoneLevel()),
                                  talent("灵力", pet->getSpiritPower())},
                                 {.row = {54, 22}, .columns = 3, .size = 12, .ground = "lab_upgrade_prop_bg.png"});
  // The three talents are wrapped in one button, so a tap on any of them leads to `describe`.
  replaceChild(*this, talents_,
               QZSingleButton::createWithDarkenSelectedEffect(0, rows, nullptr, {this, &QZPetPropInfoLayer::describe}),
               at(312, 224));
}

void QZPetPropInfoLayer::describe(Object* item) {
  const auto* row = static_cast<Node*>(item);
  const Size size = row->getContentSize();
  // The window gets a point in world coordinates, because the middle of the tapped button is known
  // just in the button's own coordinates. For a button of 160 by 22, that is (80, 11) before the
  // conversion.
  auto* window = QZPetItemInfoLayer::create(row->toWorld({size.width / 2, size.height / 2}), QZPetItem::create(pet_));
  // The talents are the one block added here, and that must happen before the blocks are rendered.
  window->addBlock(QZPetItemInfoLayer::TALENT);
  window->renderBlocks();
  showOver(*this, window);
}

void QZPetPropInfoLayer::showHelp(Object*) { showOver(*this, QZEasyInfoAlertLayer::explain(kHelp, {335, 225})); }
