/*
 * Keeps the friend list and the popularity ranking as last received from the server. A public call
 * first checks what can be judged locally, then sends a request by its tag; the table below links
 * that tag to the private handler that takes the reply and changes the lists. So nothing changes
 * before the server has answered. Until the friend list has arrived, the local checks have little
 * to go on and let most requests through.
 */
#include "Classes/features/people/friend_manager.h"

#include "Classes/features/people/rank_manager.h"
#include "Classes/items/item.h"
#include "Classes/lib/find.h"
#include "Classes/lib/json.h"
#include "Classes/ui/layout/ask.h"

namespace {

constexpr std::string_view TAG_REQUEST_FRIEND_LIST = "REQUEST_FRIEND_LIST",
                           TAG_REQUEST_ADD_FRIEND = "REQUEST_ADD_FRIEND", TAG_REQUEST_DEL_FRIEND = "REQUEST_DEL_FRIEND",
                           TAG_REQUEST_GIVE_POPULARITY = "REQUEST_GIVE_POPULARITY",
                           TAG_REQUEST_POPULARITY_RANK = "REQUEST_POPULARITY_RANK";

}  // namespace

// Handlers with a second parameter also get the fields that were sent, which is how deleted and
// popularityGiven learn whom the reply is about.
const std::vector<RequestType> QZFriendManager::kRequests = {
    {146, "friendlist", TAG_REQUEST_FRIEND_LIST, 0, &QZFriendManager::listReceived},
    {145, "addfriend", TAG_REQUEST_ADD_FRIEND, ErrorTip, &QZFriendManager::added},
    {149, "delfriend", TAG_REQUEST_DEL_FRIEND, ErrorTip, &QZFriendManager::deleted},
    {147, "givepopularity", TAG_REQUEST_GIVE_POPULARITY, Spends | Grants | ErrorTip, &QZFriendManager::popularityGiven},
    {148, "popularityrank", TAG_REQUEST_POPULARITY_RANK, NoRid, &QZFriendManager::rankingReceived}};

// --- Friends

bool QZFriendManager::requestMyFriendList() { return sendRequest(TAG_REQUEST_FRIEND_LIST); }

void QZFriendManager::listReceived(const Json::Value& reply) {
  friends_ = Person::readAll(reply["friends_list"]);
  // Without a limit in the reply, the previous one stays.
  limit_ = getIntValueFromJson(reply["friends_num_limit"], limit_);
  known_ = true;
}

/// Returns whether the player can add a friend, as far as the game knows. The server decides with complete data.
bool QZFriendManager::canAdd(const Person* friendAlready, const std::string& name) const {
  // A limit of 0 means that none was received yet, so it blocks nobody. With a limit of 50, the
  // 50th friend is still accepted and the 51st refused.
  if (limit_ > 0 && std::ssize(friends_) >= limit_) return ui::refuse("好友列表已满，无法添加新好友");
  return !friendAlready || ui::refuse(name + "已是你的好友了，不可重复添加");
}

bool QZFriendManager::addFriend(int rid) {
  return canAdd(Person::find(friends_, rid), "该玩家") &&
         sendRequest(TAG_REQUEST_ADD_FRIEND, {{"frid", rid}, {"fusername", ""}});
}

bool QZFriendManager::addFriend(const std::string& name) {
  // Sends 0 as the id because only the name is known. The friend's real id comes with the reply.
  return canAdd(findBy(friends_, name, &Person::getName), name) &&
         sendRequest(TAG_REQUEST_ADD_FRIEND, {{"frid", 0}, {"fusername", name}});
}

void QZFriendManager::added(const Json::Value& reply) {
  ui::showTip("添加好友成功");
  Person* person = Person::create(reply["friend_info"]);
  // Checks again by id, as the list may have changed since the request. New friends go to the
  // front.
  if (person && !isMyFriend(person->getRid())) friends_.insert(friends_.begin(), person);
  post(QZ_EVENT_FRIEND_LIST_CHANGED);
}

bool QZFriendManager::delFriend(int rid) { return sendRequest(TAG_REQUEST_DEL_FRIEND, {{"frid", rid}}); }

void QZFriendManager::deleted(const Json::Value&, const Json::Value& asked) {
  const int rid = getIntValueFromJson(asked["frid"], 0);
  // Nothing erased means that the friend wasn't in the local list; then no event is posted.
  if (!std::erase_if(friends_, [rid](const auto& one) { return one->getRid() == rid; }))
    return ui::showTip("删除好友出现异常");
  ui::showTip("删除好友成功");
  post(QZ_EVENT_FRIEND_LIST_CHANGED);
}

// --- Popularity

bool QZFriendManager::requestToGivePopularity(int rid, int thing, int amount) {
  // Before the list has arrived, everyone would look like a stranger, so the check waits for
  // known_.
  if (known_ && !isMyFriend(rid)) return ui::refuse("找不到好友");
  if (amount < 1) return ui::refuse("道具至少需要使用一个");
  QZItem* gift = createItemByID(thing);
  if (!gift) return ui::refuse("生成人气道具异常");
  // Must come before the gift is serialized below, so that the goods sent and the cost name the
  // same amount.
  gift->setAmount(static_cast<unsigned>(amount));
  const Cost cost{amount, thing};
  const Body fields{{"frid", rid}, {"goods", gift->serializedJsonValue()}};
  if (!affords(TAG_REQUEST_GIVE_POPULARITY, cost, fields)) return ui::refuse("赠送人气出现异常");
  return buy(TAG_REQUEST_GIVE_POPULARITY, cost, fields);
}

void QZFriendManager::popularityGiven(const Json::Value& reply, const Json::Value& asked) {
  const int rid = getIntValueFromJson(asked["frid"], 0), more = getIntValueFromJson(reply["popularity"], 0);
  // The reply holds the increase, not the new total: 120 with a reply of 5 becomes 125. A player
  // can be in both lists, so both are searched. The ranking keeps its order until it is requested
  // again.
  for (const People* people : {&friends_, &popular_})
    if (const Person* one = Person::find(*people, rid))
      one->getDesc().setPopularity(one->getDesc().getPopularity() + more);
  ranks().forgetRole(rid);
  post(QZ_EVENT_FRIEND_LIST_CHANGED);
  ui::showTip("赠送人气成功");
}

bool QZFriendManager::requestPopularityRankList() { return sendRequest(TAG_REQUEST_POPULARITY_RANK); }

void QZFriendManager::rankingReceived(const Json::Value& reply) {
  popular_ = Person::readAll(reply["top_rank_list"]);
  int rank = 0;
  for (const auto& one : popular_) one->setRank(++rank);
  const People last = Person::readAll(reply["last_rank_list"]);
  // Counts up to -1: three players get -3, -2 and -1, so the list has to end with the lowest.
  rank = -static_cast<int>(last.size());
  for (const auto& one : last) one->setRank(rank++), popular_.push_back(one);
}
