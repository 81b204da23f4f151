/*
 * Lets the player reset a pet in exchange for a pill or for points. init builds the picture of the
 * pill, the button and a line of text for one Kind; show sets the pet and refreshes that line. A
 * tap runs ask, which refuses if the reset isn't possible, then uses a pill if the bag has one,
 * and otherwise hands the question to pay. The pet is held weakly between show and the tap, so ask
 * looks for it again.
 */
#include "Classes/boards/pets/reset_offer.h"

#include "Classes/boards/items/gift_cell.h"
#include "Classes/items/bag/stacks.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/lib/item_ids.h"
#include "Classes/paying/pay.h"
#include "Classes/pets/pet_manager.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/windows/answer.h"

using namespace ui;

const ResetOffer::Kind ResetOffer::kAttributes{.pill = ID_PET_ATTRIBUTES_PILL_,
                                               .service = QZStoreManager::RESET_PET_ATTRIBUTES,
                                               .title = "btn_text_pet_reset_attribute_ver2.png",
                                               .byPill = "确定要使用丹药重置宠物属性吗?",
                                               .forPoints = "没有属性重置丹,要不要花费%s快速重置宠物属性",
                                               .left = "剩余数量："};
const ResetOffer::Kind ResetOffer::kSkills{.pill = ID_PET_SKILLS_PILL_,
                                           .service = QZStoreManager::RESET_PET_SKILLS,
                                           .title = "btn_text_pet_reset_skill_ver2.png",
                                           .byPill = "确定要使用丹药重置宠物技能吗?",
                                           .forPoints = "没有技能重置丹,要不要花费%s快速重置宠物技能",
                                           .left = "剩余丹药："};

bool ResetOffer::init(const Kind& kind) {
  // Keeps a pointer, not a copy: the Kind must outlive this node, as the two static ones do.
  kind_ = &kind;
  setContentSize({160, 44});
  auto* pill = QZGiftCell::create(createPreviewItemByID(kind.pill), {.ground = "item_common_bg.png"});
  pill->setGiftNum(0);
  lay(*this, {{pill, at(kLeft, 22)},
              {button(kButton, "btn_common_green_s_2.png", kind.title, {this, &ResetOffer::ask}, {.asWide = true}),
               at(kRight, -48, 7)},
              {left_ = text("", {10}), at(kRight, -48, -15)}});
  return true;
}

void ResetOffer::show(Pet* pet) {
  pet_ = pet;
  // The pills are counted here, not in ask, so show has to run again for the text to follow a
  // change in the bag.
  left_->setString(pet ? std::string(kind_->left) + std::to_string(getAmountInBag(kind_->pill)) : "未选宠物");
}

/// Resets the pet after a confirmation. Checks first whether that is possible, so that the player doesn't pay in vain.
void ResetOffer::ask(Object*) {
  if (!pet_) return showTip("未选择任何宠物！");
  std::string why;
  if (!pets().isItemCanBeFeedToPet(pet_, kind_->pill, &why)) return showTip(why);
  // A strong reference, since the answer comes later and pet_ wouldn't keep the pet alive until
  // then.
  const Ref<Pet> pet = pet_.get();
  const int pill = kind_->pill;
  if (getAmountInBag(pill) > 0)
    return confirm(*this, kind_->byPill, [this, pet, pill] { pets().feed(*this, pet, pill, {}); });
  // This callback captures just the pet and the pill, so it doesn't depend on this node, unlike
  // the one above.
  pay(*this, {.question = std::string(kind_->forPoints), .service = kind_->service, .saves = SavedGame::SAVE_PETS},
      [pet, pill] {
        std::string outcome;
        pets().feedPetById(pill, pet, &outcome);
        showTip(outcome);
      });
}
