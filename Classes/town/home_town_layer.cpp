/*
 * Runs the home town: creates its characters from a fixed table, turns touches into walks, and
 * lets the characters speak. aimAt remembers the touched character or portal, and
 * handleRoleReachDestination posts the matching event on arrival and forgets the target. A timer
 * started in onEnter makes a nearby character talk. All characters share one bubble, so
 * showDialogBoxByNPC fills, places and restarts it for each speech.
 */
#include "Classes/town/home_town_layer.h"

#include <algorithm>
#include <cfloat>

#include "Classes/account/player.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/lib/find.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/layout/layout.h"
#include "engine/motion/actions.h"
#include "engine/stage/director.h"

using namespace ui;

namespace {

constexpr float kStreet = 115;  // characters stand on this line
constexpr unsigned kAnybody = 600000;
constexpr int kNoFlag = 0;

const Rect kStoreSign{28, 77, 40, 24}, kForgeSign{-20, 111, 40, 24};

const struct Resident {
  unsigned id;
  float x;
  BOARD_ENUM board;
  int flag;  ///< place flag, for walking heroes
  const char *title, *name, *chatter;
  Rect sign{};  ///< on the house, relative to the character's feet
} kPeople[] = {
    {600004, 125, BOARD_STORE, 32, "<商城>", "赵公明 ",
     "为回馈各位上仙，本店宝物进行打折促销活动！挥泪大甩卖，吐血大放送！走过路过不要错啊！ ", kStoreSign},
    {600000, 328, BOARD_ALCHEMY, 2, "<炼丹炉>", "云中子 ", "打造神器，合成法宝！千年老店，信誉保证！", kForgeSign},
    {600006, 505, BOARD_MISSIONS, 64, "", "", "号外！新的通缉任务！请各位上仙们速速来接取！"},
    {600001, 697, BOARD_GUILD_ENTRANCE, 4, "", "", "打造最强仙盟，一统神界！"},
    {600005, 958, BOARD_MYSTERIOUS_STORE, kNoFlag, "<神秘店铺>", "小仙女 ", "欢迎来到仙山奇缘！今天又有新奇的宝贝哦！"},
};
constexpr unsigned kMissionBoard = 600006, kGuildMaster = 600001;

const Resident& residentOf(const TownNPC& npc) {
  // The id must be in kPeople, since the search result is dereferenced without a test for the end.
  return *std::find_if(std::begin(kPeople), std::end(kPeople), [&](auto& one) { return one.id == npc.getNPCId(); });
}

Label* sign(const char* words, Color color) {
  Label* label = text(words, {12, color});
  label->setOutline(TextOutline{{10, 10, 10}, .75f});
  return label;
}

}  // namespace

QZHomeTownLayer* QZHomeTownLayer::createWithLevelData(const QZLevelData* level) {
  return makeWith<QZHomeTownLayer>([&](QZHomeTownLayer& town) { return town.initWithLevelData(level); });
}

bool QZHomeTownLayer::initWithLevelData(const QZLevelData* level) {
  if (!QZTownLayer::initWithLevelData(level)) return false;
  addPeople();
  addPortals(*level);
  dialogBox_ = Node::create();
  // Lets the fades that run on the box reach its background and text.
  dialogBox_->setCascadeOpacityEnabled(true);
  dialogBox_->setVisible(false);
  dialogGround_ = patch("town_npc_dialog_box_bg.png");
  dialog_ = text("", {.size = 12, .width = 150, .align = HorizontalAlignment::left});
  addGameNodeToTown(dialogBox_, 2);
  return true;
}

// --- Characters

void QZHomeTownLayer::addPeople() {
  for (const Resident& resident : kPeople) {
    // Skin 0 makes QZSkeletonNPCObj::init use the character's own id for the file. If that gives
    // no character, the skin kAnybody is tried, and last the default one.
    TownNPC* npc = QZSkeletonNPCObj::createNPCWithId(resident.id, 0);
    if (!npc) npc = QZSkeletonNPCObj::createNPCWithId(resident.id, kAnybody);
    if (!npc) npc = QZSkeletonNPCObj::createDefaultNPCWithId(resident.id);
    people_.push_back(npc);
    npc->setTag(resident.board);
    addGameNodeToTown(npc, 0, resident.board);
    npc->setPosition(resident.x, kStreet);
    constexpr float kAbove = 14, kLine = 13;
    lay(*npc, {{sign(resident.title, {255, 240, 130}), at(kTop, -1, kAbove)},
               {sign(resident.name, {190, 255, 190}), at(kTop, -1, kAbove + kLine)}});
  }
  TownNPC* board = getNPCById(kMissionBoard);
  // Hides only the body: the signs and the mission mark are children of the character itself and
  // stay visible.
  board->setBodyVisible(false);
  board->setMissionMarkOffset({-2, -30});
}

TownNPC* QZHomeTownLayer::getNPCById(unsigned id) const {
  return findIf(people_, [&](auto& one) { return one->getNPCId() == id; });
}

Point QZHomeTownLayer::getNPCPosInMapByID(unsigned id) const {
  const TownNPC* npc = getNPCById(id);
  return npc ? npc->getPosition() : Point{};
}

Point QZHomeTownLayer::getNPCPosInWorldById(unsigned id) const {
  const TownNPC* npc = getNPCById(id);
  return npc ? npc->toWorld({npc->getContentSize().width / 2, npc->getContentSize().height / 2}) : Point{};
}

Point QZHomeTownLayer::getPosByPosFlag(int flag) const {
  constexpr Point kBefore{0, -40};
  // kNoFlag is excluded because the mysterious store's character carries it and would be found
  // otherwise. The result lies 40 below the feet: flag 32 gives (125, 75).
  for (const Resident& resident : kPeople)
    if (resident.flag == flag && flag != kNoFlag) return getNPCPosInMapByID(resident.id) + kBefore;
  return {};
}

void QZHomeTownLayer::updateMissionMark() {
  // false selects the missions of the town, true those of the guild.
  getNPCById(kMissionBoard)->updateMissionMask(false);
  getNPCById(kGuildMaster)->updateMissionMask(true);
}

// --- Touches

TownNPC* QZHomeTownLayer::getNPCTouched(Point place) const {
  constexpr float kSigns = 40;  // above the characters' heads
  for (const auto& npc : people_) {
    const Rect box = npc->getBoundingBox();
    // Widens the mission board's area on both sides: a box from x 480 to 530 answers from 460 to
    // 550.
    const float beside = npc->getNPCId() == kMissionBoard ? 20 : 0;
    const Rect& sign = residentOf(*npc).sign;
    if (Rect{box.minX() - beside, box.minY(), box.size.width + 2 * beside, box.size.height + kSigns}.contains(place) ||
        Rect{npc->getPosition() + sign.origin, sign.size}.contains(place))
      return npc;
  }
  return nullptr;
}

bool QZHomeTownLayer::aimAt(Point place, Point& goal) {
  constexpr float kBeside = 36;  // distance at which both are visible
  TownNPC* npc = getNPCTouched(place);
  // Both targets are overwritten on each touch, so touching empty ground cancels an earlier visit.
  // For a portal the function still returns false, and only portalTouched_ remembers it.
  touchedNPC_ = npc;
  portalTouched_ = getPortalTouched(place);
  if (!npc) return false;
  hush();
  const float x = npc->getPosition().x;
  // The hero stops on the side he comes from: for a character at x 328 he goes to 292 from the
  // left and to 364 from the right.
  goal.x = getRoleInTown()->getPosition().x < x ? x - kBeside : x + kBeside;
  setBubbleVisiableAndRunAction(true, npc->getPosition() + Point{-22, npc->getContentSize().height + 40});
  return true;
}

void QZHomeTownLayer::handleRoleReachDestination() {
  QZTownLayer::handleRoleReachDestination();
  // The strong reference keeps the character alive while the event is handled. Clearing the weak
  // one lets showDialogBox start speeches again.
  const Ref<TownNPC> npc(touchedNPC_.get());
  touchedNPC_ = nullptr;
  if (npc) {
    getRoleInTown()->setOrientation(getRoleInTown()->getPosition().x < npc->getPosition().x);
    post(QZ_EVENT_NPC_SHOW_BOARD, npc);
  }
  // Resets the flag in the same step, so one touch of a portal posts at most one event.
  if (std::exchange(portalTouched_, false)) post(QZ_EVENT_ROLE_MOVE_TO_PORTAL);
}

// --- Speech bubbles

void QZHomeTownLayer::onEnter() {
  constexpr float kPause = 6;
  QZTownLayer::onEnter();
  updateMissionMark();
  // A bubble lasts 0.3 + 4 + 0.3 = 4.6 seconds, less than this pause, so one opened by the timer
  // is normally gone at the next call.
  schedule(&QZHomeTownLayer::showDialogBox, kPause);
}

TownNPC* QZHomeTownLayer::getNPCCloseToRole() const {
  if (!getRoleInTown()) return nullptr;
  const float x = getRoleInTown()->getPosition().x;
  float nearest = 2000;
  TownNPC* close = nullptr;
  // Leaving out the last speaker makes neighbours take turns: with the hero at x 400, the
  // characters at 328 and 505 alternate. One that is 2000 or more away is not chosen.
  for (const auto& npc : people_)
    if (const float way = std::abs(npc->getPosition().x - x); npc != lastSpeaker_.get() && way < nearest)
      nearest = way, close = npc;
  return close;
}

/// Characters talk from time to time, but not during another bubble or a tutorial, or while the hero walks to one of
/// them.
void QZHomeTownLayer::showDialogBox(float) {
  if (!touchedNPC_ && !dialogBox_->isVisible() && !player().getCurrentGuideSequenceID())
    showDialogBoxByNPC(getNPCCloseToRole());
}

void QZHomeTownLayer::hush() {
  dialogBox_->stopAllActions();
  dialogBox_->setVisible(false);
}

void QZHomeTownLayer::showDialogBoxByNPC(TownNPC* npc) {
  constexpr float kGrow = .3f, kStay = 4, kSmall = .5f;
  if (!npc) return;
  lastSpeaker_ = npc;
  const Resident& resident = residentOf(*npc);
  dialog_->setString(resident.chatter);
  // Measured after setString, because the size depends on the wrapped text: words of 150 by 45
  // need a box of 184 by 69.
  const Size words = dialog_->getContentSize(), size{words.width + 34, words.height + 24};
  dialogGround_->setPreferredSize(size);
  // Beside the character, since the buttons would cover it above the head. Near the right edge of the window it is on
  // the left.
  const float half = npc->getContentSize().width / 2;
  // The tested point is the character's right edge plus the width of the bubble, converted to
  // window coordinates.
  const bool isLeft = npc->toWorld({2 * half + size.width, 0}).x > director().getWinSize().width;
  // Mirrors the background alone; the text is its sibling and stays readable.
  dialogGround_->setScaleX(isLeft ? -1 : 1);
  dialogBox_->setContentSize(size);
  // The anchor is the edge next to the character, so the box grows out from him while it is scaled
  // up.
  dialogBox_->setAnchorPoint({isLeft ? 1.f : 0.f, 0});
  constexpr float kOverNames = 14;  // the names of heroes that pass by
  dialogBox_->setPosition(npc->getPosition() + Point{isLeft ? -half : half, kOverNames});
  lay(*dialogBox_, {{dialogGround_, at(kCentre)}, {dialog_, at(kCentre, isLeft ? -4 : 4, 0)}});
  // An earlier speech may still be running, and its final hide would close the new bubble.
  dialogBox_->stopAllActions();
  dialogBox_->setScale(kSmall);
  dialogBox_->setOpacity(0);
  dialogBox_->setVisible(true);
  // The hide at the end is needed besides the fade: showDialogBox takes a visible box for an open
  // bubble and would stay silent.
  dialogBox_->runAction(
      act::sequence({act::together({act::scaleTo(kGrow, 1), act::fadeIn(kGrow)}), act::wait(kStay),
                     act::together({act::scaleTo(kGrow, kSmall), act::fadeOut(kGrow)}), act::hide()}));
}
