/*
 * Converts a pet to its saved JSON and back. One table of fields serves writing, checking and
 * reading; gear is handled separately, because its pieces are items that must be created. Loading
 * reads into a temporary PetProgress and takes it over once it is readable and its kind is
 * accepted. Then it limits the values, rebuilds the gear and computes the sums, from which HP and
 * MP are filled.
 */
#include <algorithm>
#include <cmath>

#include "Classes/items/gear/pet_equip_item.h"
#include "Classes/lib/fields.h"
#include "Classes/pets/pet.h"
#include "engine/core/log.h"

const Fields<PetProgress>& PetProgress::fields() {
  using P = PetProgress;
  // A Required key must be present and not null, while IfPresent allows records without it. The
  // last row names no member, since the gear belongs to Pet, which writes and reads it itself.
  static const Fields<P> rows{{"dataid", &P::id, Required},
                              {"number", &P::number, IfPresent},
                              {"level", &P::level, Required},
                              {"petexp", &P::exp, Required},
                              {"basehp", &P::baseHp, Required},
                              {"basemp", &P::baseMp, Required},
                              {"basestr", &P::baseStr, Required},
                              {"basedef", &P::baseDef, Required},
                              {"hpimprove", &P::hpImprove, Required},
                              {"mpimprove", &P::mpImprove, Required},
                              {"strimprove", &P::strImprove, Required},
                              {"defimprove", &P::defImprove, Required},
                              {"comprehension", &P::comprehension, Required},
                              {"spiritpower", &P::spiritPower, Required},
                              {"bonelevel", &P::boneLevel, Required},
                              {"lifetime", &P::lifeTime, Required},
                              {"tamestate", &P::tameState, Required},
                              {"iselite", &P::isElite, Required},
                              {"skill", &P::skills, Required},
                              {"triones", &P::slots, IfPresent},
                              {"ferity", &P::ferity, IfPresent},
                              {"passiveskill", &P::passiveSkills, IfPresent},
                              {"petequips"}};
  return rows;
}

/// Repairs saved values: rounds them down, and clamps them to a range from 0 to 10,000.
void PetProgress::finish(const Json::Value&, Problems&) {
  // For example, 12.9 becomes 12, -3.5 becomes 0 and 12,000 becomes 10,000.
  constexpr float kMax = 10'000;
  for (const Number number :
       {&PetProgress::baseHp, &PetProgress::baseMp, &PetProgress::baseStr, &PetProgress::baseDef,
        &PetProgress::hpImprove, &PetProgress::mpImprove, &PetProgress::strImprove, &PetProgress::defImprove,
        &PetProgress::comprehension, &PetProgress::spiritPower, &PetProgress::boneLevel})
    this->*number = std::clamp(std::trunc(this->*number), 0.f, kMax);
}

bool Pet::init(const Json::Value& json) { return deserializeFromJsonValue(json); }

Json::Value Pet::serializedJsonValue() const {
  Json::Value json = PetProgress::fields().write(progress_);
  // Without skills from books the key is left out, which loading accepts because its row is
  // IfPresent.
  if (progress_.passiveSkills.empty()) json.removeMember("passiveskill");
  Json::Value& gear = json["petequips"] = Json::arrayValue;
  for (const auto& piece : gear_) gear.append(piece->serializedJsonValue());
  // Pieces that couldn't be created are written back unchanged, so loading and saving doesn't lose
  // them.
  for (const Json::Value& piece : unreadGear_) gear.append(piece);
  return json;
}

bool Pet::isValidData(const Json::Value& json) const {
  const auto& rows = PetProgress::fields().rows();
  // The type is tested first, because looking up a key needs an object. A missing key reads as
  // null, so both cases fail alike. Whether a value has the right type shows later, in the
  // problems of the reading.
  return json.isObject() && std::all_of(rows.begin(), rows.end(), [&](const auto& row) {
           return row.absence != Required || !json[row.key].isNull();
         });
}

/// Changes nothing if one of the pet's own values can't be read.
bool Pet::deserializeFromJsonValue(const Json::Value& json) {
  if (!isValidData(json)) return false;
  PetProgress saved;
  Problems problems;
  PetProgress::fields().read(json, saved, problems);
  for (const std::string& problem : problems) logError("pet" + problem);
  // The kind is set after the values have been read without problems, and progress_ is replaced
  // after that, so a refused record leaves the progress and gear as they were.
  if (!problems.empty() || !become(saved.id)) return false;
  progress_ = saved;
  progress_.level = std::clamp<int>(saved.level, 1, MAX_LEVEL);
  progress_.exp = std::max<int>(saved.exp, 0);
  progress_.lifeTime = std::clamp<int>(saved.lifeTime, 0, MAX_LIFE);
  // A record without slots gets SLOTS of them, the first two OPEN. If it has slots, the count is 0
  // and the fill below changes nothing.
  const size_t open = saved.slots.empty() ? 2 : 0;  // open slots of a new pet
  progress_.slots.resize(SLOTS);
  std::fill_n(progress_.slots.begin(), open, OPEN);
  auto& passive = progress_.passiveSkills;
  // Sorting comes first, as unique removes just neighbouring duplicates: 7, 3, 7 becomes 3, 7, 7
  // and then 3, 7.
  std::sort(passive.begin(), passive.end());
  passive.erase(std::unique(passive.begin(), passive.end()), passive.end());
  gear_.clear();
  unreadGear_.clear();
  for (const Json::Value& one : json["petequips"]) {
    // The result is null both if no item was created and if the item isn't pet gear.
    const Ref<QZPetEquipItem> piece(dynamic_cast<QZPetEquipItem*>(createItemByJson(one)));
    piece ? gear_.push_back(piece) : unreadGear_.push_back(one);
  }
  // The sums must be computed after the gear is in place and before HP and MP are read from them.
  // Current HP and MP aren't saved, so a loaded pet starts with full values.
  refreshSums();
  hp_ = getSumHPBase();
  mp_ = getSumMPBase();
  return true;
}
