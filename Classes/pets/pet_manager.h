#pragma once
#include "Classes/app/requests/feature.h"
#include "Classes/pets/pet.h"
#include "engine/core/callback.h"

class QZItem;
namespace engine {
class Node;
}

/// The player's pets, in the order in which he sees them; one of them fights at his hero's side.
class QZPetManager final : public Feature<QZPetManager>, public QZSerializableObj {
 public:
  static const std::vector<RequestType> kRequests;
  static constexpr size_t MAX_PETS = 8;

  const std::vector<Ref<Pet>>& getPets() const { return pets_; }
  bool isPetsFull() const { return pets_.size() >= MAX_PETS; }
  bool owns(const Pet* pet) const;
  Pet* getOnFightPet() const;  ///< null when he goes alone
  /// The one before it rests. False for one that is hurt.
  bool setOnFightPet(Pet* pet);
  /// It rests, too: the hero goes alone.
  void restOnFightPet();

  /// False when there is no room for it.
  bool catchPet(Pet* pet);
  /// It goes for good, but leaves what it wears if that was improved.
  void freePet(Pet* pet);
  void cureHurt(Pet* pet);
  /// They are safe, and have time to recover: between two fights.
  void refreshPetsProperties();
  bool anyPetCanSuperEvolution();  ///< it comes to the front
  bool anyPetHaveSuperEvolved() const;

  // --- Fed: feeding.cpp
  /// What the player reads when it can't have this now goes to `why`.
  bool isItemCanBeFeedToPet(const Pet* pet, int id, std::string* why) const;
  /// The pill goes, and does its work. Where that is drawn by lot the server must hear of it first: `done` hears
  /// whether the draw holds, and the board redraws then. The player reads the outcome.
  void feed(engine::Node& board, Pet* pet, int id, Callback<bool> done);
  /// Its work alone, for who has paid in another way.
  bool feedPetById(int id, Pet* pet, std::string* text);
  static bool isPetPillWithRandom(int id);

  // --- The last stage: last_stage.cpp. They answer why it can't be, or nothing; `done` hears whether it holds
  /// With a pill for each slot, or 0.
  std::string superEvolve(engine::Node& board, Pet* pet, const std::vector<int>& pills, Callback<bool> done);
  std::string eatPill(Pet* pet, int pill, int slot);  ///< for good; the one that it ate there before comes back
  std::string learnFrom(engine::Node& board, Pet* pet, int book, Callback<bool> done);

  // --- More slots for pills: star_slots.cpp
  bool queryPriceOfOpenTrionesSlot(const Pet* pet, int slot);
  QZItem* getLastQueryPrice() const;
  /// It opens when the server says so, at the price that it names.
  bool requireToOpenTrionesSlot(const Pet* pet, int slot);
  bool prophaseHandleAllError(const QZError* error) override;
  bool anaphaseHandleAllError(QZAnaphaseHandleOption option, const QZError* error) override;

  // --- Saved with the role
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
  std::vector<Json::Value> unread_;  // that this game doesn't know: they go back as they came, behind the others
  Ref<QZItem> price_;
};

inline QZPetManager& pets() { return *QZPetManager::sharedManager(); }
