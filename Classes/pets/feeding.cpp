/*
 * Checks whether a pet can take an item, uses the item up and applies its effect. The feed method
 * runs the whole exchange: it asks for the reason against it, takes the item, changes the pet
 * through feedPetById, and then reports the result. The reasons come from whyNot as texts for the
 * player, and an empty text means that the item is accepted. Pills with a random effect are rows
 * of a table that holds their condition, their messages and the method of the pet to call.
 */
#include "Classes/data/data_manager.h"
#include "Classes/items/bag/exchange.h"
#include "Classes/items/bag/stacks.h"
#include "Classes/lib/find.h"
#include "Classes/lib/game_events.h"
#include "Classes/lib/item_ids.h"
#include "Classes/pets/pet_manager.h"
#include "Classes/ui/layout/ask.h"

// Feeding pets with pills and other items.

namespace {

constexpr int kMoreLife = 20;
constexpr int kGivesExperience = 7;  // use_type

/// A pill with a random effect.
struct RandomPill {
  int id;
  bool QZPetData::*allowed;
  const char *notAllowed, *needsNone;  // null: always allowed
  void (Pet::*work)();
  const char* done;
};
constexpr RandomPill kRandomPills[] = {
    {ID_PET_ATTRIBUTES_PILL_, &QZPetData::can_reset_prop, "该宠物不能重置属性哟～ ", nullptr,
     &Pet::resetSpecialAttribute, "重置属性使用成功 "},
    {ID_PET_SKILLS_PILL_, &QZPetData::can_reset_skill, "该宠物不能重置技能哟～ ", nullptr, &Pet::resetSkill,
     "重置技能使用成功 "},
    {ID_PET_YOUTH_PILL_, &QZPetData::can_reborn, "该宠物不能还童哟～ ", "宠物资质已满，无需再使用还童丹", &Pet::rebirth,
     "还童丹使用成功 "},
    {ID_PET_SECOND_YOUTH_PILL_, &QZPetData::can_super_reborn, "该宠物不能进行九转还童哟～ ",
     "宠物资质已满，无需再使用九转还童丹", &Pet::rebirth, "九转还童丹使用成功 "}};

const RandomPill* randomPill(int id) { return findBy(kRandomPills, id, &RandomPill::id); }

/// Returns the experience from this item; 0 if it isn't food.
int experienceIn(int id) {
  const auto* item = gameData().getData<QZItemData>(static_cast<unsigned>(id));
  return item && item->use_type == kGivesExperience ? static_cast<int>(item->gainable_amount) : 0;
}

/// Returns why the pet can't have this now, or an empty text.
std::string whyNot(const Pet& pet, int id) {
  // The state is tested before the kind of item: a dead pet takes only the life pill, and a badly
  // hurt one only the revival pill.
  const Pet::TameState state = pet.getTameState();
  if (state == Pet::DEAD) return id == ID_PET_LIFE_PILL_ ? "" : "宠物已死亡，请使用延寿丹增加宠物寿命";
  if (state == Pet::BADLY_HURT) return id == ID_PET_REVIVAL_PILL_ ? "" : "宠物被重伤，请使用还魂丹治疗宠物";
  if (const RandomPill* pill = randomPill(id)) {
    if (!(pet.getData().*pill->allowed)) return pill->notAllowed;
    return pill->needsNone && pet.isAllQualificationsReachMax() ? pill->needsNone : "";
  }
  if (id == ID_PET_LIFE_PILL_)
    return pet.getLifeTime() < Pet::MAX_LIFE ? "" : pet.getName() + "当前寿命全满，不需要延寿哦";
  if (id == ID_PET_REVIVAL_PILL_) return pet.getName() + "当前没受重伤，不需要治疗哦";
  if (!experienceIn(id)) return "获取宠物道具信息出错";
  return pet.getLevel() < Pet::MAX_LEVEL ? "" : pet.getName() + "当前经验已满，不需要增加经验啦";
}

}  // namespace

bool QZPetManager::isPetPillWithRandom(int id) { return randomPill(id); }

bool QZPetManager::isItemCanBeFeedToPet(const Pet* pet, int id, std::string* why) const {
  const std::string reason = owns(pet) ? whyNot(*pet, id) : "请选择您所拥有的宠物 ";
  if (why) *why = reason;
  return reason.empty();
}

void QZPetManager::feed(Node& board, Pet* pet, int id, Callback<bool> done) {
  std::string text;
  if (!isItemCanBeFeedToPet(pet, id, &text)) return ui::showTip(text);
  Exchange feeding;
  // The pet's way back has to be fetched here, before feedPetById changes the pet.
  feeding.gives(id, 1).changes(pet->wayBack());
  if (!feeding.take()) return ui::showTip("您还没有当前丹药哦 ");
  feedPetById(id, pet, &text);
  // Made after feeding, because it copies the text, which by now is the message of success. The
  // early returns above don't call `done`.
  const auto finish = [done, text](bool holds) {
    if (holds) ui::showRefusal(text);
    done(holds);
  };
  // Only pills with a random effect wait for the result of the commit; other items finish at once.
  isPetPillWithRandom(id) ? feeding.commit(board, finish) : finish(true);
}

/// Pills that reset attributes or skills may already be paid for with points, so a hurt pet gets them, too.
bool QZPetManager::feedPetById(int id, Pet* pet, std::string* text) {
  std::string ignored, &said = text ? *text : ignored;
  const Ref<Pet> fed(pet);
  const RandomPill* pill = randomPill(id);
  const bool isReset = pill && !pill->needsNone;
  // A reset pill skips the check only if the pet's kind allows it. Otherwise whyNot runs, to give
  // the reason for refusing.
  said = !isReset || !(pet->getData().*pill->allowed) ? whyNot(*pet, id) : "";
  if (!said.empty()) return false;
  if (pill) {
    (pet->*pill->work)();
    said = pill->done;
  } else if (id == ID_PET_LIFE_PILL_) {
    // The text is chosen before life is added, since that may change the state it depends on.
    said = pet->getTameState() == Pet::DEAD ? "延寿丹使用成功：宠物的寿命已增加" : "延寿丹使用成功，已增加宠物的寿命";
    pet->increaseLife(kMoreLife);
  } else if (id == ID_PET_REVIVAL_PILL_) {
    cureHurt(pet);
    said = "还魂丹使用成功：宠物已被治愈";
  } else {
    pet->increaseEXP(experienceIn(id));
  }
  post(QZ_EVENT_PET_INFO_CHANGED, pet);
  return true;
}
