#include <algorithm>

#include "Classes/app/global_manager.h"
#include "Classes/items/item.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/lib/attributes.h"
#include "Classes/lib/game_events.h"
#include "Classes/lib/json.h"
#include "Classes/pets/pet_manager.h"
#include "Classes/ui/layout/ask.h"

// The star slots of a pet: two are open from the start, the others are bought one after the other. The server sets the
// price.

namespace {

constexpr std::string_view TAG_REQUEST_PET_OPEN_TRIONES_PRICE = "REQUEST_PET_OPEN_TORIENS_PRICE",
                           TAG_REQUEST_PET_OPEN_TRIONES = "REQUEST_PET_OPEN_TRIONES";

}  // namespace

const std::vector<RequestType> QZPetManager::kRequests = {
    {44, "buytrionesprice", TAG_REQUEST_PET_OPEN_TRIONES_PRICE, ErrorTip, &QZPetManager::priceReceived},
    {45, "buytriones", TAG_REQUEST_PET_OPEN_TRIONES, ErrorTip | Spends | Grants, &QZPetManager::slotOpened}};

static RequestSender::Body slotOf(const Pet* pet, int slot) {
  return {{"petnumber", pet->getNumber()}, {"index", slot}};
}

/// Adds the pet's place in the list of pets. The place may change while a request waits, so it is added when the
/// request is sent.
void QZPetManager::addTo(Json::Value& body) {
  const auto pet = findPet(body["petnumber"]);
  if (pet != pets_.end()) body["petindex"] = static_cast<int>(pet - pets_.begin());
}

std::vector<Ref<Pet>>::const_iterator QZPetManager::findPet(const Json::Value& number) const {
  return std::find_if(pets_.begin(), pets_.end(),
                      [wanted = getUIntValueFromJson(number, 0)](auto& one) { return one->getNumber() == wanted; });
}

bool QZPetManager::queryPriceOfOpenTrionesSlot(const Pet* pet, int slot) {
  price_ = nullptr;
  if (owns(pet)) return sendRequest(TAG_REQUEST_PET_OPEN_TRIONES_PRICE, slotOf(pet, slot));
  ui::showTip("请选择您所拥有的宠物 ");
  return false;
}

bool QZPetManager::priceReceived(const Json::Value& reply) {
  Json::Value price = reply["price"];
  if (!price.isObject()) return false;
  // the server may send the change of the balance: -20
  price[ITEM_AMOUNT] = std::abs(getIntValueFromJson(price[ITEM_AMOUNT], 0));
  price_ = createItemByJson(price);
  return price_;
}

QZItem* QZPetManager::getLastQueryPrice() const { return price_; }

bool QZPetManager::requireToOpenTrionesSlot(const Pet* pet, int slot) {
  const Ref<QZItem> price = std::exchange(price_, nullptr);
  if (!owns(pet) || pet->getTrionesSlotState(slot) != Pet::CLOSED) return false;
  savedGame().setSaveFlag(SavedGame::SAVE_PETS);  // the reply refers to the pet's number, which may be new
  const Cost cost = price ? Cost{price->getAmount(), price->getIdentify()} : Cost();
  return buy(TAG_REQUEST_PET_OPEN_TRIONES, cost, slotOf(pet, slot));
}

bool QZPetManager::slotOpened(const Json::Value& reply, const Json::Value& asked) {
  if (!reply.isMember("price")) return false;
  const auto pet = findPet(asked["petnumber"]);
  if (pet != pets_.end()) (*pet)->openTrionesSlot(getIntValueFromJson(asked["index"], -1));
  return true;
}

// --- Lost connection: if the price request doesn't reach the server, the player must sign in again

static bool isLost(const QZError* error) {
  return error->getErrorTag() == TAG_REQUEST_PET_OPEN_TRIONES_PRICE && error->getErrorType() < QZError::ERROR_ACTION;
}

bool QZPetManager::prophaseHandleAllError(const QZError* error) {
  if (!isLost(error)) return Feature::prophaseHandleAllError(error);
  auto* lost = const_cast<QZError*>(error);
  lost->setDesc("网络连接出错，将重新登录");
  game().registerErrorHandler(error->getErrorTag(), this);
  game().showErrorAlert(lost, false, QZGlobalManager::ALERT_OK);
  events().post(QZ_EVENT_GO_ON, lost);
  return true;
}

bool QZPetManager::anaphaseHandleAllError(QZAnaphaseHandleOption, const QZError* error) {
  if (isLost(error)) game().setState(QZGlobalManager::STATE_LOGIN);
  return true;
}
