#pragma once
#include "Classes/lib/registry.h"
#include "Classes/paying/store_manager.h"
#include "engine/core/callback.h"
#include "engine/stage/node.h"

/// Sells points for money. If no seller is registered, the player is only told that the points aren't sufficient.
class PointSeller : public virtual Watchable {
 public:
  virtual void offerPoints();
  virtual bool isOffering() const { return false; }
};
inline void offerPoints() { Provider<PointSeller>::getOrNobody().offerPoints(); }
/// Returns whether the player is looking at the offer, or paying.
inline bool isOfferingPoints() { return Provider<PointSeller>::getOrNobody().isOffering(); }

/// Returns whether the player has enough points, or can buy some.
bool canPay(QZStoreManager::PURCHASE_DIRECTLY_TYPE service);

/// Returns false and tells the player if the price isn't known yet.
bool isForSale(QZStoreManager::PURCHASE_DIRECTLY_TYPE service);

struct Payment {
  std::string question;                            ///< contains %s for the price
  QZStoreManager::PURCHASE_DIRECTLY_TYPE service;  ///< a row in store_manager.cpp
  int saves = 0;                                   ///< parts of the saved data that the effect changes
  float fontSize = 15;                             ///< font size of the question
};
enum class Unpaid { declined, failed };  ///< failed: the player was told why

/// Asks the player to pay for a service, and buys it:
///   pay(*this, {"确定花费%s重置技能吗？", QZStoreManager::RESET_SKILLS, SavedGame::SAVE_ROLE},
///       {QZSkillManager::sharedManager(), &QZSkillManager::clearInitiativeSkills});
/// `effect` is called when the server has taken the points. It must belong to a manager, since the board may have
/// closed by then. If the price has changed, the player is asked again.
void pay(Node& board, const Payment& payment, Callback<> effect, Callback<Unpaid> otherwise = {});
