#pragma once
#include "Classes/lib/registry.h"
#include "Classes/paying/store_manager.h"
#include "engine/core/callback.h"
#include "engine/stage/node.h"

/// Sells points for money. As long as nobody does, the player just reads that he has too few.
class PointSeller : public virtual Watchable {
 public:
  virtual void offerPoints();
  virtual bool isOffering() const { return false; }
};
inline void offerPoints() { Provider<PointSeller>::getOrNobody().offerPoints(); }
/// The player is still looking at the offer, or paying.
inline bool isOfferingPoints() { return Provider<PointSeller>::getOrNobody().isOffering(); }

/// Whether it makes sense to ask him: he has the points, or can buy them.
bool canPay(QZStoreManager::PURCHASE_DIRECTLY_TYPE service);

/// Where the server names no price, he reads that he can't buy it now.
bool isForSale(QZStoreManager::PURCHASE_DIRECTLY_TYPE service);

struct Payment {
  std::string question;                            ///< with %s for the price
  QZStoreManager::PURCHASE_DIRECTLY_TYPE service;  ///< a row in store_manager.cpp
  int saves = 0;                                   ///< the parts of his data that the effect changes
  float fontSize = 15;                             ///< of the question
};
enum class Unpaid { declined, failed };  ///< the player has read why it failed

/// Asks the player whether he will pay for something, and buys it:
///   pay(*this, {"确定花费%s重置技能吗？", QZStoreManager::RESET_SKILLS}, {&skills(), &QZSkillManager::reset});
/// `effect` is what he has paid for: it happens as soon as the server has taken his points, even if the board has gone
/// by then. So it is a manager's, and boards only hear of it. Where the price has changed meanwhile, he is asked again.
void pay(Node& board, const Payment& payment, Callback<> effect, Callback<Unpaid> otherwise = {});
