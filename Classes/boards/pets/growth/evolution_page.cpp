/*
 * Lets the player lay pills into seven slots and evolve a pet with them, and feed further pills to
 * a pet that has evolved. Two sets of cells share the same places: `slots_` holds pills that are
 * chosen but not eaten, `eaten_` shows those that the pet has eaten, and `show` decides which of
 * the two is visible. The state of a slot is one number: below `Pet::OPEN` it is locked, at
 * `Pet::OPEN` it is empty, and above it the number is the ID of the eaten pill.
 */
#include "Classes/boards/pets/growth/evolution_page.h"

#include "Classes/app/game_states.h"
#include "Classes/boards/items/open_item_window.h"
#include "Classes/boards/pets/growth/evolution_show.h"
#include "Classes/boards/pets/pet_lessons.h"
#include "Classes/boards/slots/item_slots.h"
#include "Classes/data/data_manager.h"
#include "Classes/pets/pet_manager.h"
#include "Classes/ui/guide/lesson_step.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/windows/answer.h"

using namespace ui;

namespace {

constexpr int kPills = 35;  // the list of nirvana pills in bag_lists.cpp
constexpr int kSlots = 7;

constexpr StarLook kLook{.places = {{{32, 200}, {92, 200}, {152, 200}, {32, 145}, {92, 145}, {152, 145}, {32, 90}}},
                         .ground = "frm_super_evolution_bg_ver2.png",
                         .groundPlace = {92, 145},
                         .buttonPlace = {92, 28},
                         .title = "btn_text_super_evolution_ver2.png",
                         .slot = "涅槃槽"};

const QZPetPillData* pillOf(int id) { return gameData().getData<QZPetPillData>(static_cast<unsigned>(id)); }

}  // namespace

// Without a look, the page uses the one above. The overload lets another page keep the behaviour
// with other places and words.
bool QZPetSuperEvolutionLayerVer2::init() { return init(kLook); }

bool QZPetSuperEvolutionLayerVer2::init(const StarLook& look) {
  // Kept because the tip and the question about opening a slot name it long after `init`.
  slotWord_ = look.slot;
  std::vector<ItemSlot> rows;
  for (int slot = 0; slot < kSlots; ++slot)
    rows.push_back({.tag = slot,
                    .place = look.places[static_cast<size_t>(slot)],
                    .hint = "涅槃",
                    .list = kPills,
                    .title = "宠物丹药",
                    .verb = "选择",
                    .none = "当前还没有涅槃丹"});
  slots_ = ItemSlots::create(rows);
  slots_->onTest([this](int slot, const QZItem* pill) { return suits(slot, pill); });
  slots_->onChange({this, &QZPetSuperEvolutionLayerVer2::pillsChanged});
  slots_->onNone([this](int slot) {
    // A slot with an eaten pill gets a tip about replacing it. The result reports whether that tip
    // was shown.
    const bool hasEaten = pet_ && pet_->getTrionesSlotState(slot) > Pet::OPEN;
    if (hasEaten) showTip("当前没有可更换的涅槃丹 ");
    return hasEaten;
  });
  slots_->onAsked({this, &QZPetSuperEvolutionLayerVer2::askPrice});
  // Starts grey, as no pill has been laid yet. `pillsChanged` decides later whether it shows and
  // can be tapped.
  button_ = button(0, "btn_common_green_m.png", look.title, {this, &QZPetSuperEvolutionLayerVer2::evolve},
                   {.titleOffset = {0, 3}, .grey = true});
  lay(*this, {{picture(look.ground), at(look.groundPlace.x, look.groundPlace.y)},
              {slots_, at(0, 0)},
              {button_, at(look.buttonPlace.x, look.buttonPlace.y)}});
  // These cells lie above `slots_`, by their order of 1, at the same places.
  for (int slot = 0; slot < kSlots; ++slot) {
    QZItemPageCell* cell = QZItemPageCell::create();
    cell->setTouchEnabled(true);
    cell->setDelegate(this);
    const Point place = look.places[static_cast<size_t>(slot)];
    lay(*this, {{cell, at(place.x, place.y).by(kCentre), slot, 1}});
    eaten_.emplace_back(cell);
  }
  return true;
}

void QZPetSuperEvolutionLayerVer2::show(Pet* pet) {
  // The comparison must come before the assignment below. A refresh for the same pet keeps the
  // pills that the player has laid.
  if (pet != pet_) slots_->clear();  // the pills in the slots were for the other pet
  pet_ = pet;
  for (int slot = 0; slot < kSlots; ++slot) {
    // Without a pet, -1 makes the slot count as locked and free of a pill.
    const int state = pet ? pet->getTrionesSlotState(slot) : -1;
    const bool hasPill = state > Pet::OPEN;
    // The lock is touched just when it differs from the wanted state.
    if (slots_->isLocked(slot) != (state < Pet::OPEN)) slots_->setLocked(slot, state < Pet::OPEN);
    eaten_[static_cast<size_t>(slot)]->setData(hasPill ? createItemByID(state) : nullptr);
    eaten_[static_cast<size_t>(slot)]->setVisible(hasPill);
    // Exactly one of the two cells at this place is visible, or they would cover each other.
    slots_->getCell(slot)->setVisible(!hasPill);
  }
  // Called directly, since a new pet or state affects the button even when no pill in the slots
  // has changed.
  pillsChanged();
}

// --- Pills in the slots

/// Returns whether a pill can go into a slot, and shows a tip if it can't. A pet can have two pills of each type.
bool QZPetSuperEvolutionLayerVer2::suits(int slot, const QZItem* pill) const {
  const auto* wanted = pillOf(pill->getIdentify());
  int alike = 0;
  // Counts the pills of the same type in the other slots: a laid pill counts before an eaten one.
  // The slot itself is skipped, since its pill would be replaced. With type A in slots 0 and 3, a
  // third A is refused for slot 5, where 2 are alike, but fits slot 3, where 1 is. A pill without
  // data passes, as it matches nothing.
  for (int other = 0; other < kSlots; ++other) {
    const QZItem* lies = slots_->itemAt(other);
    const auto* there = pillOf(lies ? lies->getIdentify() : pet_ ? pet_->getTrionesSlotState(other) : 0);
    alike += other != slot && there && wanted && there->pill_type == wanted->pill_type;
  }
  if (alike < Pet::PILLS_OF_A_TYPE) return true;
  showTip("同种类型的丹药最多吃2个哦,亲~");
  return false;
}

/// Updates the page after a change in the slots. An evolved pet eats a new pill at once.
void QZPetSuperEvolutionLayerVer2::pillsChanged() {
  bool hasAny = false;
  for (int slot = 0; slot < kSlots; ++slot) {
    // The page needs its own reference, because the slot is cleared below while the pill's ID and
    // name are still in use.
    const Ref<QZItem> pill = slots_->itemAt(slot);
    hasAny = hasAny || pill;
    // Before the evolution, pills stay in their slots and wait for the button.
    if (!pill || !hasEvolved()) continue;
    // The slot is emptied before the pill is fed, so a later run of this method doesn't find the
    // same pill again.
    slots_->clear(slot);
    if (pet_->getTrionesSlotState(slot) == pill->getIdentify()) continue;  // already eaten, during the evolution
    // The tip about success appears if there was no refusal. Either way the run ends after this
    // one pill.
    if (!showRefusal(pets().eatPill(pet_, pill->getIdentify(), slot))) showTip("成功服用" + pill->getName());
    return;
  }
  // The button is hidden without a pet and after the evolution. One pill is enough to enable it,
  // except in a battle.
  button_->setVisible(pet_ && !hasEvolved());
  button_->setEnabled(hasAny && gameStates().getState() != GameStates::STATE_BATTLE);
}

// An eaten pill covers its slot, so the slot's choice is opened from here to replace it.
void QZPetSuperEvolutionLayerVer2::pageCellTouched(QZItemPage*, QZItemPageCell* eaten, int slot) {
  openItemWindow(*this, *eaten, "更换", [this, slot](QZItem*) { slots_->choose(slot); });
}

// --- Opening a slot

void QZPetSuperEvolutionLayerVer2::askPrice(int slot) {
  if (!pet_) return showTip("请选择宠物");
  // Slots open in order: slot 3 needs slot 2 to be open or filled. Slot 0 has none before it, and
  // the check for it keeps the index from becoming -1.
  if (slot > 0 && pet_->getTrionesSlotState(slot - 1) < Pet::OPEN) return showTip("请先开启前一个" + slotWord_);
  // Opening takes two requests: this one asks for the price, and `offer` sends the second after
  // the player agrees. An error stops the chain here.
  ask(
      *this, [this, slot] { return pets().queryPriceOfOpenTrionesSlot(pet_, slot); },
      [this, slot](const QZError* error) {
        if (!error) offer(slot);
      });
}

void QZPetSuperEvolutionLayerVer2::offer(int slot) {
  const QZItem* price = pets().getLastQueryPrice();
  if (!price) return;
  // The pet is copied, because the page may show another one by the time the player agrees, and
  // the price was asked for this one.
  const auto buy = [this, pet = pet_, slot] {
    ask(
        *this, [&] { return pets().requireToOpenTrionesSlot(pet, slot); }, [](const QZError*) {});
  };
  // Slots are counted from 0 but named from 1, so slot 2 is called the third.
  confirm(*this,
          "确定要花费" + std::to_string(price->getAmount()) + price->getName() + "开启第" + std::to_string(slot + 1) +
              "个" + slotWord_ + "吗?",
          buy);
}

// --- The evolution

void QZPetSuperEvolutionLayerVer2::evolve(Object*) {
  // The position in the list is the slot, so an empty slot must add a 0 and can't be left out: a
  // pill 500 in slot 1 alone gives 0, 500, 0, 0, 0, 0, 0.
  std::vector<int> pills;
  for (int slot = 0; slot < kSlots; ++slot) {
    const QZItem* pill = slots_->itemAt(slot);
    pills.push_back(pill ? pill->getIdentify() : 0);
  }
  // The old ID is taken before the request, as the pet's ID may be another one afterwards, and the
  // show needs both.
  const auto done = [this, before = pet_ ? pet_->getPetID() : 0](bool evolved) {
    if (!evolved) return finishLessonStep(PetLessons::kEvolve);  // without a guide, the player can try again
    stepAside(PetLessons::kEvolve);
    showEvolution(*this, before, pet_->getPetID());
  };
  // A refusal at once ends the step of the lesson too, just as a failed evolution does in `done`;
  // otherwise the guide would keep waiting.
  if (showRefusal(pets().superEvolve(*this, pet_, pills, done))) finishLessonStep(PetLessons::kEvolve);
}

// --- Targets of the lessons

Rect QZPetSuperEvolutionLayerVer2::putPill(QZItem* pill) {
  // The pill goes into the first slot, and the box of that same cell is returned, so the lesson
  // points at the place where the pill now lies.
  constexpr int kOpenFromTheStart = 0;
  slots_->put(kOpenFromTheStart, pill);
  return boxOnStage(*slots_->getCell(kOpenFromTheStart));
}

Rect QZPetSuperEvolutionLayerVer2::getBoxOfButton() const { return boxOnStage(*button_->getCore()); }
