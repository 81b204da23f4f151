/*
 * Shows the values of one pet and passes the player's taps on to the functions that feed, release
 * or employ it. init() builds the lasting parts, and show() must follow to fill them: bars and
 * reset offer are updated in place, while the table of values is built anew. The handlers act on
 * the pet last given to show() and only show a tip if there is none.
 */
#include "Classes/boards/pets/pet_basic_attribute_layer.h"

#include <algorithm>

#include "Classes/boards/pets/pet_deeds.h"
#include "Classes/boards/pets/pet_values.h"
#include "Classes/boards/pets/reset_offer.h"
#include "Classes/boards/pets/value_bars.h"
#include "Classes/items/bag/stacks.h"
#include "Classes/lib/item_ids.h"
#include "Classes/pets/pet_manager.h"
#include "Classes/ui/guide/lesson_step.h"
#include "Classes/ui/layout/ask.h"

using namespace ui;

namespace {

// feed() relies on this order and on the last entry as its fallback.
constexpr int kFood[] = {ID_PET_FEAST_, ID_PET_FOOD_, ID_PET_SMALL_FOOD_};  // from best to worst

constexpr float kCaption = 30;
// The two getters of a bar give the present value and the full one.
const std::vector<ValueBar> kExp{{"经验", &Pet::getEXP, &Pet::getEXPBase, "lab_exp_fg_ver2.png"}},
    kState{{"气血", &Pet::getHP, &Pet::getSumHPBase, "lab_hp_fg_ver2.png"},
           {"魔法", &Pet::getMP, &Pet::getSumMPBase, "lab_mp_fg_ver2.png"}};

Node* line() { return ColorLayer::create(kLightBrown, {165, 1}); }

}  // namespace

bool QZPetBasicAttributeLayer::init() {
  // Ties a tag, a title and a handler of this page together for the two small green buttons.
  const auto small = [this](int tag, std::string_view title, void (QZPetBasicAttributeLayer::*tapped)(Object*)) {
    return button(tag, "btn_common_green_s_2.png", title, {this, tapped});
  };
  help_ = small(HELP, "btn_text_fight_ver2.png", &QZPetBasicAttributeLayer::help);
  lay(*this, {{exp_ = ValueBars::create(kExp, 145, kCaption), at(8, 205).by(kBottomLeft)},
              {state_ = ValueBars::create(kState, 165, kCaption), at(8, 167).by(kBottomLeft)},
              {button(FEED, "btn_green_plus.png", "", {this, &QZPetBasicAttributeLayer::feed}), at(168, 214)},
              {line(), at(10, 162)},
              {line(), at(10, 93)},
              {reset_ = ResetOffer::create(ResetOffer::kAttributes), at(12, 42).by(kBottomLeft)},
              {small(FREE, "btn_text_free_captive_ver2.png", &QZPetBasicAttributeLayer::askToFree), at(50, 20)},
              {help_, at(135, 20)}});
  return true;
}

// --- Contents of the page

void QZPetBasicAttributeLayer::show(Pet* pet) {
  pet_ = pet;
  reset_->show(pet);
  exp_->show(pet);
  state_->show(pet);
  // The label names what a tap would do now, as help() looks up the deed of the same pet. Without
  // a pet the former label stays.
  if (pet) help_->setLabel(picture(petDeed(*pet).title));

  const auto talent = [&](const char* caption, float (Pet::*now)() const, float (Pet::*most)() const) {
    return ValueRow{.key = {}, .caption = caption, .words = pet ? outOf((pet->*now)(), (pet->*most)()) : "??"};
  };
  auto* values = Node::create();
  lay(*values,
      {{createPetValues(pet, {STR, DEF, CRITICAL, DODGE, HP_RECOVER, MP_RECOVER}, {.row = {86, 16}, .size = 12}),
        at(6, 159).by(kTopLeft)},
       {ValueRows::create(nullptr,
                          {talent("悟性", &Pet::getComprehension, &Pet::getMaxComprehension),
                           talent("根骨", &Pet::getBoneLevel, &Pet::getMaxBoneLevel),
                           talent("灵力", &Pet::getSpiritPower, &Pet::getMaxSpiritPower)},
                          {.row = {59, 16}, .columns = 3, .size = 10}),
        at(4, 111).by(kTopLeft)}});
  // Takes the former table off the page as the new one goes on; otherwise they would pile up with
  // each call.
  replaceChild(*this, values_, values, at(0, 0));
}

// --- Actions of the player

/// Feeds the pet with the best food in the bag.
void QZPetBasicAttributeLayer::feed(Object*) {
  if (!pet_) return showTip("未选择任何宠物！");
  // The search stops before the last entry, so `best` always points to a food. If the bag has
  // neither of the two better ones, it is the smallest food, even if there is none of that either,
  // and feedOrBuy() gets its id.
  const auto best =
      std::find_if(std::begin(kFood), std::prev(std::end(kFood)), [](int id) { return getAmountInBag(id) > 0; });
  feedOrBuy(*this, pet_, *best);
}

void QZPetBasicAttributeLayer::askToFree(Object*) { pet_ ? askToSetFree(pet_) : showTip("未选择任何宠物！"); }

void QZPetBasicAttributeLayer::help(Object*) {
  if (!pet_) return showTip("未选择任何宠物！");
  // The deed is looked up afresh at the tap, because the pet's state may have changed since the
  // label was set.
  petDeed(*pet_).work(*this, pet_);
  // The same number as kSend in pet_board.cpp, whose lesson step points at this button. The two
  // must stay equal, or the step wouldn't be finished by the tap.
  constexpr unsigned kSentIntoFight = 900221;
  finishLessonStep(kSentIntoFight);
}

Rect QZPetBasicAttributeLayer::getFightButtonBox() const { return boxOnStage(*help_->getCore()); }
