/*
 * Keeps the progress of the current role: lessons, help pages, daily numbers and two settings. At
 * start-up it registers readers for three parts of the role's data; the "player" part fills
 * `progress_`, which the other methods query and change. Lessons and help pages post an event only
 * when an entry is new. Daily numbers need a refresh first, because a lookup doesn't check the
 * day. Whether a feature is open follows from the hero's level and, for some features, the state
 * of a lesson.
 */
#include "Classes/account/player.h"

#include "Classes/account/hero_stats.h"
#include "Classes/account/login_manager.h"
#include "Classes/account/role_data.h"
#include "Classes/account/save_load_manager.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/guide_data.h"
#include "Classes/lib/game_events.h"
#include "Classes/lib/game_managers.h"
#include "Classes/lib/registry.h"
#include "Classes/lib/server_time.h"
#include "Classes/ui/guide/guide_manager.h"
#include "engine/core/log.h"

namespace {

const Provider<PlayerRecord> provided([]() -> PlayerRecord* { return &player(); });
const GameManager registration({.purge = {GameManager::usual, QZPlayer::purgePlayer}});

// Only "player" has `write`, so it alone is uploaded, and only its failed read stops the loading
// of the role. The other two lie beside "savedata" and come later, since parts are read by
// ascending `order`: 20 before 60.
const RoleMember members[] = {
    RoleMember({.key = "player",
                .order = 20,
                .flag = SavedGame::SAVE_ROLE,
                .must = Json::objectValue,
                .read = [](const Json::Value& json) { return player().deserializeFromJsonValue(json); },
                .write = [] { return player().serializedJsonValue(); }}),
    RoleMember({.key = "point",
                .order = 60,
                .beside = true,
                .read =
                    [](const Json::Value& points) {
                      player().setPoints(getLongValueFromJson(points, 0));
                      return true;
                    }}),
    RoleMember({.key = "events",
                .order = 60,
                .beside = true,
                .read =
                    [](const Json::Value& open) {
                      // A flag that the server leaves out counts as 0, so that event is closed.
                      player().setLotteryEventOpen(getIntValueFromJson(open["lottery"], 0) != 0);
                      player().setTimeLimitedEventOpen(getIntValueFromJson(open["timelimit"], 0) != 0);
                      player().setIsTeamDungeonOpened(getIntValueFromJson(open["teamdungeon"], 0) != 0);
                      return true;
                    }}),
};

constexpr int kDropsOfAKind = 10;  // daily limit for each kind

/// Requirements of a feature: the hero's level, and perhaps a lesson that is completed or running.
struct Opening {
  int level;
  unsigned lesson = 0;
};
constexpr Opening kPet{1, 900018}, kMagicWeapon{10}, kAlchemy{1}, kForge{1}, kCompose{1}, kEnhance{1},
    kKarma{35, 900036}, kGuild{20}, kHire{15}, kArtifact{QZPlayer::ARTIFACT_OPENS, 900038};

int levelOfRole() { return playerHero().getLevel(); }

/// Returns whether a feature is open. A lesson that doesn't exist isn't required.
bool isOpen(const Opening& opening) {
  // One of these four is enough. The running lesson counts too, so the feature is already open
  // while its lesson is being played. Example: with 900038 completed, artifacts are still closed
  // at level 39 and open at 40.
  const bool taught = !_GUIDE_SEQ_DATA_BY_ID(opening.lesson) || player().isGuideSequenceComplete(opening.lesson) ||
                      player().getCurrentGuideSequenceID() == opening.lesson ||
                      player().isGuideSequenceNeedToBeSkipped(opening.lesson);
  return levelOfRole() >= opening.level && taught;
}

}  // namespace

// --- Saved data

const Fields<DayRecord>& DayRecord::fields() {
  static const Fields<DayRecord> rows{{"time", &DayRecord::time}, {"numbers", &DayRecord::numbers}};
  return rows;
}

const Fields<PlayerProgress>& PlayerProgress::fields() {
  using P = PlayerProgress;
  // These strings are the keys in the saved data. If one is renamed, data saved under the old key
  // no longer reaches its member.
  static const Fields<P> rows{{"guide", &P::lessons, IfPresent},       {"help", &P::helps, IfPresent},
                              {"quicksand", &P::quicksand, IfPresent}, {"chaosgate", &P::chaosGate, IfPresent},
                              {"drops", &P::drops, IfPresent},         {"lucky", &P::placesLucky, IfPresent},
                              {"grace", &P::placesGrace, IfPresent}};
  return rows;
}

bool QZPlayer::deserializeFromJsonValue(const Json::Value& json) {
  Problems problems;
  // Starts from the defaults, so that nothing of a role read earlier remains in members that the
  // new data doesn't set.
  progress_ = {};
  PlayerProgress::fields().read(json, progress_, problems);
  for (const std::string& problem : problems) logError("player's record" + problem);
  return problems.empty();
}

void QZPlayer::progressChanged() { post(QZ_EVENT_PLAYER_INFO_CHANGED); }

// --- The role

void QZPlayer::init() { stickUnit_ = saves().isControlOne(); }

// The login manager owns the name and the expiry time. No copy is kept here that could become
// outdated.
const std::string& QZPlayer::getCurrentRoleName() const { return login().getCurrentRoleName(); }
void QZPlayer::setCurrentRoleName(std::string name) { login().setCurrentRoleName(std::move(name)); }
long QZPlayer::getRoleExpiredTime() const { return login().getRoleExpiredTime(); }

// --- Daily values

int DayRecord::get(int id) const {
  // Uses `find`, not `[]`, so that a lookup never adds an entry. An unknown id gives 0, which for
  // a daily reward means "not earned yet".
  const auto number = numbers.find(id);
  return number == numbers.end() ? 0 : number->second;
}

bool DayRecord::refresh() {
  const time_t now = qzGetServerNow();
  // Allows one day of difference: a saved time 2 hours ahead isn't odd, one 30 hours ahead is.
  // Without this check, such a record would keep its numbers until the clock had caught up with
  // it.
  const bool isOdd = time - kSecondsPerDay > now;  // the server's clock was wrong: the saved day lies in the future
  if (!isOdd && qzGetDaysRelationship(now, time, kGameDayBegins) <= 0) return false;
  // Must be stored together with the deletion, or the next call on the same day would delete the
  // new numbers again.
  time = now;
  numbers.clear();
  return true;
}

bool QZPlayer::refresh(DayRecord& record) {
  const bool newDay = record.refresh();
  // Posted after the deletion, so listeners that read the record find it empty.
  if (newDay) post(QZ_EVENT_ROLE_INFO_CHANGED);
  return newDay;
}

bool QZPlayer::updateDropLimitNums(int kind) {
  // Must come before the reference is taken, because clearing the map would leave `count`
  // dangling. A new kind starts at 0, so the tenth drop of a day returns true and the eleventh
  // false.
  refresh(progress_.drops);
  int& count = progress_.drops.numbers[kind];
  if (count >= kDropsOfAKind) return false;
  change(count, count + 1);
  return true;
}

// --- Lessons

bool QZPlayer::isGuideSequenceComplete(unsigned id) const {
  if (progress_.lessons.contains(id)) return true;
  const auto* lesson = _GUIDE_SEQ_DATA_BY_ID(id);
  // A lesson without steps has nothing to play, so it counts as completed without being in the
  // saved set. An unknown id isn't complete.
  return lesson && lesson->steps.empty();
}

bool QZPlayer::isGuideSequenceAvailable(unsigned id) const {
  const auto* lesson = _GUIDE_SEQ_DATA_BY_ID(id);
  // A `required_seq_id` of 0 means that the lesson depends on no other.
  return lesson && !isGuideSequenceComplete(id) &&
         (lesson->required_seq_id == 0 || isGuideSequenceComplete(lesson->required_seq_id));
}

bool QZPlayer::isGuideSequenceNeedToBeSkipped(unsigned id) const {
  return QZGuideManager::sharedManager()->isGuideSequenceNeedToBeSkipped(static_cast<int>(id));
}

void QZPlayer::markGuideSequenceComplete(unsigned id) {
  if (progress_.lessons.insert(id).second) progressChanged();
}

void QZPlayer::skipGuideSequence(unsigned id) {
  // Marking comes before the recursion. Lessons that require each other then can't cause an
  // endless loop, since completed ones aren't entered again. Don't pass 0: it would match each
  // lesson that requires none.
  markGuideSequenceComplete(id);
  for (const auto& record : gameData().queryDataListByType(GUIDE_SEQUENCE_DATA)) {
    const auto& lesson = static_cast<const QZGuideSeqData&>(*record);
    if (lesson.required_seq_id == id && !isGuideSequenceComplete(lesson.id)) skipGuideSequence(lesson.id);
  }
}

// --- Help

void QZPlayer::finishShowHelp(int tag) {
  if (progress_.helps.insert(tag).second) progressChanged();
}

const std::vector<int>& QZPlayer::getHelpListByTag(int tag) const {
  static const std::map<int, std::vector<int>> pages{{1, {1, 2}}, {2, {3, 4}}, {3, {5, 6}},  {4, {7}},
                                                     {5, {8, 9}}, {6, {10}},   {7, {11, 12}}};
  // Static like the table, so the returned reference stays valid for an unknown tag, too.
  static const std::vector<int> none;
  const auto found = pages.find(tag);
  return found == pages.end() ? none : found->second;
}

// --- Open features

bool QZPlayer::isPetModuleOpen() const { return isOpen(kPet); }
bool QZPlayer::isMagicWeaponModuleOpen() const { return isOpen(kMagicWeapon); }
bool QZPlayer::isAlchemyModuleOpen() const { return isOpen(kAlchemy); }
bool QZPlayer::isEnhanceFuncOpen() const { return isOpen(kEnhance); }
bool QZPlayer::isForgeFuncOpen() const { return isOpen(kForge); }
bool QZPlayer::isComposeFuncOpen() const { return isOpen(kCompose); }
bool QZPlayer::isArtifactOpen() const { return isOpen(kArtifact); }
int QZPlayer::getHireModuleRequiredLevel() const { return kHire.level; }

/// Returns whether karma gear is open. From its level on, it is only closed while its lesson is available but not
/// running.
bool QZPlayer::isKarmaOpened() const {
  // Differs from `isOpen` when the lesson can't start yet: at level 35, with the lesson it
  // requires still incomplete, karma is open.
  return levelOfRole() >= kKarma.level && (!isGuideSequenceAvailable(kKarma.lesson) || sequence_ == kKarma.lesson);
}

bool QZPlayer::isHireModuleOpen(std::string* reason) const {
  if (isOpen(kHire)) return true;
  // `reason` may be null, and it is left untouched if the feature is open.
  if (reason) *reason = "雇佣功能将在" + std::to_string(kHire.level) + "级后开放 ";
  return false;
}

bool QZPlayer::isGuildModuleOpened(std::string* reason) const {
  if (isOpen(kGuild)) return true;
  if (reason) *reason = "仙盟功能将在" + std::to_string(kGuild.level) + "级后开放";
  return false;
}
