#pragma once
#include "Classes/app/requests/feature.h"
#include "Classes/pets/pet.h"
#include "engine/core/callback.h"

class QZItem;
namespace engine {
class Node;
}

/// The player's pets, in the displayed order. One of them fights beside the hero.
class QZPetManager final : public Feature<QZPetManager>, public QZSerializableObj {
 public:
  static const std::vector<RequestType> kRequests;
  static constexpr size_t MAX_PETS = 8;

  const std::vector<Ref<Pet>>& getPets() const { return pets_; }
  bool isPetsFull() const { return pets_.size() >= MAX_PETS; }
  bool owns(const Pet* pet) const;
  Pet* getOnFightPet() const;  ///< null if no pet fights beside the hero
  /// Lets this pet fight, and the previous one rest. Returns false if the pet is hurt.
  bool setOnFightPet(Pet* pet);
  /// Lets the fighting pet rest. The hero continues without a pet.
  void restOnFightPet();

  /// Adds a pet to the player's. Returns false if there is no room for it.
  bool catchPet(Pet* pet);
  /// Releases a pet permanently. All its gear returns to the bag.
  void freePet(Pet* pet);
  void cureHurt(Pet* pet);
  /// Lets the pets recover. Called between two fights.
  void refreshPetsProperties();
  bool anyPetCanSuperEvolution();  ///< moves the pet that can evolve to the front of the list
  bool anyPetHaveSuperEvolved() const;

  // --- Feeding (feeding.cpp)
  /// Sets `why` to the reason if the pet can't have this now.
  bool isItemCanBeFeedToPet(const Pet* pet, int id, std::string* why) const;
  /// Uses up the pill, applies its effect and tells the player the result. The server must save a random effect before
  /// it counts. `done` gets whether the effect is valid.
  void feed(engine::Node& board, Pet* pet, int id, Callback<bool> done);
  /// Applies the effect of a pill that was paid for in another way.
  bool feedPetById(int id, Pet* pet, std::string* text);
  static bool isPetPillWithRandom(int id);

  // --- Last stage (last_stage.cpp). These return an empty text, or the reason why not; `done` gets whether it
  // succeeded.
  /// Lets the pet evolve to the last stage. `pills` has one for each slot, or 0.
  std::string superEvolve(engine::Node& board, Pet* pet, const std::vector<int>& pills, Callback<bool> done);
  /// feeds a pill permanently; the pill that was in this slot returns to the bag
  std::string eatPill(Pet* pet, int pill, int slot);
  std::string learnFrom(engine::Node& board, Pet* pet, int book, Callback<bool> done);

  // --- More slots for pills (star_slots.cpp)
  bool queryPriceOfOpenTrionesSlot(const Pet* pet, int slot);
  QZItem* getLastQueryPrice() const;
  /// Unlocks a slot, for the price that `queryPriceOfOpenTrionesSlot` has fetched.
  bool requireToOpenTrionesSlot(const Pet* pet, int slot);
  bool prophaseHandleAllError(const QZError* error) override;
  bool anaphaseHandleAllError(QZAnaphaseHandleOption option, const QZError* error) override;

  // --- Saved data, part of the role
  Json::Value serializedJsonValue() const override;
  bool deserializeFromJsonValue(const Json::Value& json) override;
  bool isValidData(const Json::Value& json) const override { return json.isArray(); }

 private:
  void takeIn(Pet* pet);
  void changed(Pet* pet = nullptr) const;
  void addTo(Json::Value& body) override;
  std::vector<Ref<Pet>>::const_iterator findPet(const Json::Value& number) const;
  bool priceReceived(const Json::Value& reply);
  bool slotOpened(const Json::Value& reply, const Json::Value& asked);

  std::vector<Ref<Pet>> pets_;
  std::vector<Json::Value> unread_;  // pets that this version doesn't know, kept as JSON for the next save
  Ref<QZItem> price_;
};

inline QZPetManager& pets() { return *QZPetManager::sharedManager(); }
