#include "Classes/boards/pets/pet_basic_attribute_layer.h"

#include "Classes/boards/pets/pet_values.h"
#include "Classes/pets/pet.h"
#include "Classes/ui/values/percent_bar.h"

using namespace ui;

namespace {

constexpr Color kLight{155, 95, 50};

Node* line() { return ColorLayer::create(kLight, {165, 1}); }

}  // namespace

bool QZPetBasicAttributeLayer::init() {
  exp_ = addGauge("经验", 214, 107, "lab_exp_fg_ver2.png");
  hp_ = addGauge("气血", 194, 126, "lab_hp_fg_ver2.png");
  mp_ = addGauge("魔法", 174, 126, "lab_mp_fg_ver2.png");
  lay(*this, {{line(), at(10, 162)}, {line(), at(10, 93)}});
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
  if (pet) {
    exp_.show(pet->getEXP(), pet->getEXPBase());
    hp_.show(static_cast<int>(pet->getHP()), static_cast<int>(pet->getSumHPBase()));
    mp_.show(static_cast<int>(pet->getMP()), static_cast<int>(pet->getSumMPBase()));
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
