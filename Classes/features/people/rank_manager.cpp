#include "Classes/features/people/rank_manager.h"

#include "Classes/items/gear/equip_wrapper.h"
#include "Classes/lib/attributes.h"
#include "Classes/lib/read_each.h"
#include "Classes/lib/texts.h"

namespace {

constexpr std::string_view TAG_REQUEST_ROLE_RANK_LIST = "REQUEST_ROLE_RANK_LIST",
                           TAG_REQUEST_ROLE_SUMINFO = "REQUEST_ROLE_SUMINFO",
                           TAG_REQUEST_PET_SUMINFO = "REQUEST_PET_SUMINFO";
constexpr size_t kRoles = 6;  // number of players whose details are kept

/// Format: [role id, value, name]
Ranked readPlayer(const Json::Value& entry) {
  if (!entry.isArray() || entry.size() < 3) return {};
  return {.who = Person::create(getIntValueFromJson(entry[0], 0), getStringValueFromJson(entry[2])),
          .value = getIntValueFromJson(entry[1], 0)};
}
Ranked readPet(const Json::Value& entry) {
  if (!entry.isObject()) return {};
  return {.who = Person::create(entry),
          .value = getIntValueFromJson(entry["power"], 0),
          .pet = getIntValueFromJson(entry["petid"], 0)};
}

constexpr struct {
  const char* key;
  Ranked (*read)(const Json::Value& entry);
} kRankings[RANKINGS] = {{"rolelvranking", readPlayer},
                         {"rolepowerranking", readPlayer},
                         {"roleduelranking", readPlayer},
                         {"rolearenaranking", readPlayer},
                         {"petranking", readPet}};

/// Reads a ranking. Invalid entries are left out, but still take up a rank.
std::vector<Ranked> readRanking(const Json::Value& list, Ranked (*read)(const Json::Value& entry)) {
  std::vector<Ranked> ranking;
  int rank = 0;
  for (const Json::Value& entry : list) {
    ++rank;
    const Ranked one = read(entry);
    if (!one.who) continue;
    one.who->setRank(rank);
    ranking.push_back(one);
  }
  return ranking;
}

}  // namespace

const std::vector<RequestType> QZRankManager::kRequests = {
    {16, "roletop", TAG_REQUEST_ROLE_RANK_LIST, NoRid, &QZRankManager::ranksReceived},
    {QZ_ACTION_ROLE_INFO, TAG_REQUEST_ROLE_SUMINFO, NoRid, &QZRankManager::roleReceived},
    {18, "petinfo", TAG_REQUEST_PET_SUMINFO, NoRid, &QZRankManager::petReceived}};

// --- Gift packs

const Fields<QZRankGiftPackObj>& QZRankGiftPackObj::fields() {
  static const Fields<QZRankGiftPackObj> rows{{"leftcnt", &QZRankGiftPackObj::leftCount},
                                              {"resttime", &QZRankGiftPackObj::restTime},
                                              {"category", &QZRankGiftPackObj::category}};
  return rows;
}

void QZRankGiftPackObj::finish(const Json::Value& json, Problems&) {
  giftPack = createPreviewItemByJson(json["giftpack"]);
  reward = createPreviewItemByJson(json["reward"]);
  const auto read = [this](const Json::Value& one) {
    if (one.isObject())
      gainers.push_back({qzForeignName(getStringValueFromJson(one["name"])),
                         static_cast<long>(getLongValueFromJson(one["time"], 0))});
  };
  const Json::Value& all = json["gainers"];
  if (all.isArray())
    for (const Json::Value& one : all) read(one);
  else
    read(all);
}

std::string QZRankGiftPackObj::getRewardName() const {
  constexpr const char* kDays[] = {"", "(1天) ", "(7天) ", "(30天) ", "(90天) ", "(3天) ", "(永久) "};
  if (!reward) return {};
  std::string name = reward->getName();
  if (0 < category && category < std::ssize(kDays)) name += kDays[category];
  const QZEquipWrapper gear(reward);
  if (!gear.getEnhancePlus()) return name;  // the reward isn't gear
  const int degree = static_cast<int>(gear.getAttribute(DEGREE, 0));
  const int enhanced = static_cast<int>(gear.getAttribute(ENHANCEMENT, 0));
  if (degree) name += "-" + std::to_string(degree) + "阶 ";
  if (enhanced) name += "+" + std::to_string(enhanced);
  return name;
}

// --- Rankings

bool QZRankManager::refreshRankList() {
  const auto isKnown = [this](int which) { return which == RANKING_ARENA || !rankings_[which].empty(); };
  bool allKnown = !giftPacks_.empty();
  for (int which = 0; which < RANKINGS; ++which) allKnown = allKnown && isKnown(which);
  return !(allKnown && kept_.isFresh()) && sendRequest(TAG_REQUEST_ROLE_RANK_LIST);
}

void QZRankManager::ranksReceived(const Json::Value& reply) {
  kept_.renew();
  const Json::Value& top = reply["top"];
  if (!top.isObject()) return;
  for (int which = 0; which < RANKINGS; ++which)
    if (const auto& [key, read] = kRankings[which]; top[key].isArray()) rankings_[which] = readRanking(top[key], read);
  if (top["giftpackranking"].isArray()) giftPacks_ = readEach<QZRankGiftPackObj>(top["giftpackranking"]);
}

// --- Details of a player

void QZRankManager::forgetRole(int rid) {
  std::erase_if(roles_, [rid](const auto& one) { return one->getRid() == rid; });
}

bool QZRankManager::requestRoleInfo(int rid) {
  if (!rolesKept_.isFresh()) roles_.clear(), rolesKept_.renew();
  return !getRole(rid) && sendRequest(TAG_REQUEST_ROLE_SUMINFO, {{"rid", std::to_string(rid)}});
}

bool QZRankManager::roleReceived(const Json::Value& reply, const Json::Value& asked) {
  if (!reply["role"].isObject()) return false;
  const int rid = getIntValueFromJson(asked["rid"], 0);
  const Ref<Person> person = Person::create(rid);
  person->read(reply["role"]);
  person->getDesc().setRID(rid);
  forgetRole(rid);
  if (roles_.size() >= kRoles) roles_.erase(roles_.begin());
  roles_.push_back(person);
  return true;
}

bool QZRankManager::requestPetInfo(int ownerRid) {
  return sendRequest(TAG_REQUEST_PET_SUMINFO, {{"ownerrid", std::to_string(ownerRid)}});
}

void QZRankManager::petReceived(const Json::Value& reply) { pet_ = createItemByJson(reply["petdata"]); }
