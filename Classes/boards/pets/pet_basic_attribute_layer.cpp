#include "Classes/boards/pets/pet_basic_attribute_layer.h"

#include <algorithm>

#include "Classes/boards/pets/pet_deeds.h"
#include "Classes/boards/pets/pet_values.h"
#include "Classes/boards/pets/reset_offer.h"
#include "Classes/items/bag/stacks.h"
#include "Classes/pets/pet_manager.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/values/percent_bar.h"
#include "Classes/ui/windows/answer.h"

using namespace ui;

namespace {

constexpr Color kLight{155, 95, 50};
constexpr int kFood[] = {504007, 504006, 504005};  // the best first

Node* line() { return ColorLayer::create(kLight, {165, 1}); }

}  // namespace

bool QZPetBasicAttributeLayer::init() {
  const auto small = [this](int tag, std::string_view title, void (QZPetBasicAttributeLayer::*tapped)(Object*)) {
    return button(tag, "btn_common_green_s_2.png", title, {this, tapped});
  };
  exp_ = addGauge("经验", 214, 107, "lab_exp_fg_ver2.png");
  hp_ = addGauge("气血", 194, 126, "lab_hp_fg_ver2.png");
  mp_ = addGauge("魔法", 174, 126, "lab_mp_fg_ver2.png");
  help_ = small(HELP, "btn_text_fight_ver2.png", &QZPetBasicAttributeLayer::help);
  lay(*this, {{button(FEED, "btn_green_plus.png", "", {this, &QZPetBasicAttributeLayer::feed}), at(168, 214)},
              {line(), at(10, 162)},
              {line(), at(10, 93)},
              {reset_ = ResetOffer::create(ResetOffer::kAttributes), at(12, 42).by(kBottomLeft)},
              {small(FREE, "btn_text_free_captive_ver2.png", &QZPetBasicAttributeLayer::askToFree), at(50, 20)},
              {help_, at(135, 20)}});
  return true;
}

// --- What it shows

QZPetBasicAttributeLayer::Gauge QZPetBasicAttributeLayer::addGauge(std::string_view caption, float y, float width,
                                                                   std::string_view front) {
  constexpr float kLeftEnd = 38;
  const Gauge gauge{
      QZPercentBar::createWithNodeBg({width - 2, 13}, patch("lab_percent_bg_ver2.png", {width, 15}), front),
      text("", {12, kWhite})};
  const float middle = kLeftEnd + width / 2;
  lay(*this, {{text(caption, {12}), at(8, y).by(kLeft)}, {gauge.bar, at(middle, y)}, {gauge.words, at(middle, y)}});
  return gauge;
}

void QZPetBasicAttributeLayer::Gauge::show(long long left, long long whole) const {
  words->setString(std::to_string(left) + "/" + std::to_string(whole));
  bar->setPercent(whole > 0 ? static_cast<float>(left) / static_cast<float>(whole) : 0);
}

void QZPetBasicAttributeLayer::Gauge::clear() const {
  words->setString("????");
  bar->setPercent(0);
}

void QZPetBasicAttributeLayer::show(Pet* pet) {
  pet_ = pet;
  reset_->show(pet);
  if (pet) {
    exp_.show(pet->getEXP(), pet->getEXPBase());
    hp_.show(static_cast<int>(pet->getHP()), static_cast<int>(pet->getSumHPBase()));
    mp_.show(static_cast<int>(pet->getMP()), static_cast<int>(pet->getSumMPBase()));
    help_->setLabel(picture(petDeed(*pet).title));
  } else {
    for (const Gauge* gauge : {&exp_, &hp_, &mp_}) gauge->clear();
  }

  const auto talent = [&](const char* caption, float (Pet::*now)() const, float (Pet::*most)() const) {
    return ValueRow{.key = {}, .caption = caption, .words = pet ? outOf((pet->*now)(), (pet->*most)()) : "??"};
  };
  if (values_) values_->removeFromParent();
  values_ = Node::create();
  lay(*values_,
      {{createPetValues(pet, {STR, DEF, CRITICAL, DODGE, HP_RECOVER, MP_RECOVER}, {.row = {86, 16}, .size = 12}),
        at(6, 159).by(kTopLeft)},
       {ValueRows::create(nullptr,
                          {talent("悟性", &Pet::getComprehension, &Pet::getMaxComprehension),
                           talent("根骨", &Pet::getBoneLevel, &Pet::getMaxBoneLevel),
                           talent("灵力", &Pet::getSpiritPower, &Pet::getMaxSpiritPower)},
                          {.row = {59, 16}, .columns = 3, .size = 10}),
        at(4, 111).by(kTopLeft)}});
  lay(*this, {{values_, at(0, 0)}});
}

// --- What the player does

/// The best food that he has.
void QZPetBasicAttributeLayer::feed(Object*) {
  if (!pet_) return tell("未选择任何宠物！");
  const auto best =
      std::find_if(std::begin(kFood), std::prev(std::end(kFood)), [](int id) { return getAmountInBag(id) > 0; });
  pets().feed(*this, pet_, *best, {});
}

void QZPetBasicAttributeLayer::askToFree(Object*) {
  if (!pet_) return tell("未选择任何宠物！");
  confirm("确定要放生你的宠物么？", [pet = Ref<Pet>(pet_.get())] { pets().freePet(pet); });
}

void QZPetBasicAttributeLayer::help(Object*) {
  if (!pet_) return tell("未选择任何宠物！");
  petDeed(*pet_).work(*this, pet_);
}
