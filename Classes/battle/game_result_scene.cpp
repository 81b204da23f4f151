/*
 * Shows how a fight ended and leads the player from the reward to the next place. `init` draws the
 * record, and once the transition is over the result is reported. The answer leads either to the
 * cards or straight to the buttons. After a draw, a light runs to the prize, the prizes replace
 * the cards, and the buttons appear. These stages share two nodes, `cards_` and `ways_`, which are
 * emptied when a stage needs the room. Requests can fail, and every question about a retry also
 * offers a way on to the buttons.
 */
#include "Classes/battle/game_result_scene.h"

#include "Classes/account/hero_stats.h"
#include "Classes/account/player.h"
#include "Classes/app/global_manager.h"
#include "Classes/app/sound_manager.h"
#include "Classes/battle/pack_offer.h"
#include "Classes/boards/alchemy/alchemy_lessons.h"
#include "Classes/boards/items/gift_cell.h"
#include "Classes/boards/stores/store_lesson.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/data/levels/sky.h"
#include "Classes/items/bag/better_gear.h"
#include "Classes/items/item.h"
#include "Classes/levels/level_manager.h"
#include "Classes/levels/spots/level_spot_info.h"
#include "Classes/lib/registry.h"
#include "Classes/lib/server_time.h"
#include "Classes/net/error.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/windows/answer.h"
#include "engine/motion/actions.h"

using namespace ui;

namespace {

Scene* createScene() { return QZGameResultScene::create(game().getGameResultInfo()); }
const Creator<Scene> registration(GameStates::SCENE_BATTLE_RESULT, createScene);

enum Way { HOME, NEXT, AGAIN, BACK };
// The most that `countStars` can give: two for a win without a revival, and three for the
// remaining health.
constexpr unsigned kMaxStars = 5;
constexpr float kCardScale = .85f;
constexpr uint8_t kKept = 255, kThrownAway = 90;  // opacity of the cards

/// Returns whether the player is new. Experienced players aren't asked to put on better gear.
bool isNovice() { return playerHero().getLevel() < 20; }

/// Returns whether a tutorial waits in the town: about pets, missions, the store or the forge.
bool isLessonInTown() {
  constexpr unsigned kPets = 900018, kMissions = 900037;
  const auto isNew = [](unsigned lesson) { return player().isGuideSequenceAvailable(lesson); };
  // the tutorial at the forge needs room in the bag
  const bool hasRoom = bag().bagFreeVolume() >= AlchemyLessons::kFreeCells;
  // A full bag only rules out the forge. The other three lessons count regardless of room.
  return isNovice() && (isNew(kPets) || isNew(kMissions) || isNew(StoreLesson::kSequence) ||
                        (hasRoom && isNew(AlchemyLessons::kForging)));
}

// Returns an empty string for an empty list, which `goOn` takes to mean that there is nothing to
// ask about.
std::string namesOf(const Bag::Items& items) {
  std::string names;
  for (const auto& item : items) names += (names.empty() ? "" : "、") + item->getName();
  return names;
}

Label* bright(const std::string& words, float size, Color color = kWhite) {
  Label* label = text(words, {size, color});
  label->setOutline(TextOutline{{40, 20, 8}});
  return label;
}

}  // namespace

void QZGameResultScene::prepareResFiles() { preloadWindowFiles(); }

bool QZGameResultScene::init(const GameResultInfo* result) {
  if (!result || !QZCommonScene::init()) return false;
  // A copy, so the retries and buttons that come much later don't depend on the caller's object.
  result_ = *result;
  if (const auto* spot = levels().getLevelSpotInfo(result_.subLevelId)) howFar_ = spot->getRecord();
  sounds().playSfx(std::string_view(result_.won ? "SfxWin" : "SfxLose"));
  auto* land = QZSprite::create(skyOf(result_.subLevelId));
  cover(*land);
  land->setColor(result_.won ? kWhite : Color{110, 110, 130});
  cards_ = Node::create(), ways_ = Node::create();
  lay(*this, {{land, at(kCentre)}, {cards_, atDesign(240, 98)}, {ways_, atDesign(240, 30)}});
  showRecord();
  return true;
}

unsigned QZGameResultScene::countStars() const {
  if (!result_.won) return 0;
  unsigned stars = result_.sceneFlag ? 2 : 1;  // one star for finishing without a revival
  // Each mark that is reached adds a star. With 65 percent health left, 30 and 60 count but 90
  // doesn't, so a win without a revival gives 2 + 2 = 4 stars, and one with a revival gives 3.
  for (const int wellKept : {30, 60, 90}) stars += result_.hpPercent >= wellKept;
  return stars;
}

void QZGameResultScene::showRecord() {
  QZSprite* title = picture(result_.won ? "text_title_won.png" : "text_title_lost.png");
  if (!result_.won) title->setColor({150, 165, 200});
  title->setScale(2);
  title->runAction(act::scaleTo(.5f, 1)->ease(ease::backOut()));
  QZScale9Sprite* panel = patch("frm_board_bg_sec.png", {300, 84}, {16, 16});
  const struct {
    const char* name;
    std::string value;
  } rows[] = {{"用时", qzConvertSeceondsToStringFormat3(static_cast<time_t>(result_.battleSeconds.raw()))},
              {"剩余生命", std::to_string(result_.hpPercent.raw()) + "%"},
              {"最高连击", std::to_string(result_.maxCombo.raw())}};
  // The centres of three columns of 100 in a panel that is 300 wide: 50, 150 and 250.
  float x = 50;
  for (const auto& row : rows) {
    lay(*panel, {{text(row.name, {12}), at(x, 60)}, {text(row.value, {18}), at(x, 34)}});
    x += 100;
  }
  lay(*this, {{title, atDesign(240, 282)}, {panel, atDesign(240, 175)}});
  for (unsigned star = 0; star < kMaxStars; ++star) showStar(star);
}

/// Shows the stars one after the other.
void QZGameResultScene::showStar(unsigned index) {
  constexpr float kFirst = 1.2f, kNext = .22f;
  // Five stars from 160 to 320 are centred on 240.
  const Place place = atDesign(160 + 40 * static_cast<float>(index), 240);
  lay(*this, {{picture("icon_golden_star_bg.png"), place}});
  // All five backgrounds are shown, but only the earned stars appear on them.
  if (index >= countStars()) return;
  QZSprite* star = picture("icon_golden_star.png");
  star->setScale(0);
  // The first star waits 1.2 seconds and a fifth one 1.2 + 4 * 0.22 = 2.08 seconds, so the title,
  // which takes half a second, has settled before.
  star->runAction(
      act::sequence({act::wait(kFirst + kNext * static_cast<float>(index)),
                     act::call([] { sounds().playSfx("SfxStar"); }), act::scaleTo(.3f, 1)->ease(ease::backOut())}));
  lay(*this, {{star, place}});
}

void QZGameResultScene::onEnterTransitionFinished() {
  QZCommonScene::onEnterTransitionFinished();
  // Kept out of `report`, so that a retry after a failed report doesn't pass the level again.
  if (result_.won) levels().passSubLevel(result_.subLevelId, countStars());
  report();
}

// Can run several times. Each time it sends the same level, outcome and entry time from `result_`.
void QZGameResultScene::report() {
  ask(
      *this,
      [this] {
        levels().leaveLevel({.levelID = result_.subLevelId,
                             .mode = result_.won ? LEAVE_WON : LEAVE_LOST,
                             .entryTime = result_.entryTime});
        return Sent(true);
      },
      [this](const QZError* error) { reported(error); });
}

/// Shows the cards. They depend on the report, so if it has failed, the player can try again. The server identifies the
/// report by its time.
void QZGameResultScene::reported(const QZError* error) {
  // The player who doesn't want to try again goes on without cards.
  if (error)
    return confirm(error->getDesc() + "。获取结果奖励失败。是否重试?", {this, &QZGameResultScene::report}, 15,
                   {this, &QZGameResultScene::showWays});
  levels().getCountOfCurrentLevelPassedGiftItem() ? showCards() : showWays();
}

// --- Cards

void QZGameResultScene::showCards() {
  constexpr float kApart = 62;
  const auto& cards = levels().getCurrSubLevelPassedGiftItemList();
  // Centres the row: four cards stand at -93, -31, 31 and 93. There must be at least one card,
  // because `size() - 1` is unsigned and would wrap around.
  float x = -kApart * static_cast<float>(cards.size() - 1) / 2;
  for (size_t i = 0; i < cards.size(); ++i, x += kApart) {
    QZGiftCell* card = QZGiftCell::create(cards[i]);
    // The index in the gift list, by which `cardTapped` tells the level manager which card is
    // meant.
    card->setTag(static_cast<int>(i));
    card->setTapped({this, &QZGameResultScene::cardTapped});
    card->setScale(kCardScale);
    lay(*cards_, {{card, at(x, 6)}, {bright(cards[i]->getName(), 11), at(x, -27)}});
  }
  cost_ = bright("", 12);
  auto* button = QZSingleButton::createWithDarkenSelectedEffect(0, picture("btn_common_green_l.png"),
                                                                bright("抽取奖励", 16), [this](Object*) { draw(); });
  lay(*ways_, {{cost_, at(0, 24)}, {button, at(0, -8)}});
  showCost();
}

void QZGameResultScene::cardTapped(QZGiftCell* card) {
  // The opacity is also the state of the card: `runLight` reads it to find the cards that are
  // still in the draw.
  const bool kept = card->getOpacity() == kKept;
  const int before = levels().getCountOfDiscardedCard();
  kept ? levels().discardCard(card->getTag()) : levels().recoverDiscardedCard(card->getTag());
  // The level manager has the last word. If the number of removed cards is the same as before, the
  // tap had no effect and the card keeps its look.
  if (levels().getCountOfDiscardedCard() != before) card->setOpacity(kept ? kThrownAway : kKept);
  showCost();
}

void QZGameResultScene::showCost() {
  const int cost = levels().getDiscardCost();
  // While nothing has to be paid, the label explains instead that cards can be tapped to remove
  // them for points.
  cost_->setString(cost ? "抽取奖励需要" + std::to_string(cost) + "点券" : "不想要的奖励，点一下就能花点券排除");
}

void QZGameResultScene::draw() {
  ask(
      *this, [this] { return Sent(levels().requestToLotteryLevelPassedCard(result_.subLevelId)); },
      [this](const QZError* error) { drawn(error); });
}

// On success, takes all prizes out of the level manager into `prizes_`. The first decides where
// the light stops, and all of them are shown afterwards.
void QZGameResultScene::drawn(const QZError* error) {
  // If there is no reward, the player must still be able to leave.
  if (error)
    return confirm(error->getDesc() + "。是否重试?", {this, &QZGameResultScene::draw}, 15,
                   {this, &QZGameResultScene::putCardsAway});
  while (const Ref<QZItem> prize = levels().popPrizeItem()) prizes_.push_back(prize);
  runLight();
}

/// Moves a light over the remaining cards, slower and slower, until it stops at the prize.
void QZGameResultScene::runLight() {
  constexpr size_t kSteps = 12;
  constexpr float kFirst = .05f, kSlower = 1.17f, kLast = .3f;
  // Removes the draw button, so that no second draw can start while the light runs.
  ways_->removeAllChildren();
  std::vector<Point> places;
  size_t won = 0;
  for (const auto& child : cards_->getChildren()) {
    auto* card = dynamic_cast<QZGiftCell*>(child.get());
    // The names of the cards are children of the same node and are skipped here.
    if (!card) continue;
    card->setEnabled(false);
    if (card->getOpacity() != kKept) continue;
    // Compares the item's data, not the item itself. `won` is an index among the remaining cards,
    // and if none matches it stays 0, so the light stops at the first of them.
    if (!prizes_.empty() && card->getItem()->getData() == prizes_[0]->getData()) won = places.size();
    places.push_back(card->getPosition());
  }
  // Also keeps the remainder below from dividing by zero.
  if (places.empty()) return showPrizes();
  std::vector<Action*> way;
  float stay = kFirst;
  // The stops grow from 0.05 to about 0.28 seconds, so the twelve steps take about 1.6 seconds
  // together.
  for (size_t left = kSteps; left-- > 0; stay *= kSlower) {
    // Adding `size - 1` is the same as going back by one, but never falls below zero. With four
    // cards and the prize at 2, `left` = 11 gives 35 % 4 = 3, then come 0, 1, 2 and so on, until
    // `left` = 0 gives 2.
    const size_t card = (won + left * (places.size() - 1)) % places.size();  // the card `left` steps before the prize
    way.insert(way.end(), {act::place(places[card]), act::wait(stay)});
  }
  way.insert(way.end(), {act::wait(kLast), act::call({this, &QZGameResultScene::showPrizes})});
  Node* light = patch("img_frm_highLight.png", {60, 60});
  light->runAction(act::sequence(way));
  // A child of `cards_`, so it disappears together with the cards.
  lay(*cards_, {{light, at(0, 0)}});
}

void QZGameResultScene::showPrizes() {
  // Must come first: it empties `cards_`, where the prizes are laid out next, and it brings the
  // buttons back.
  putCardsAway();
  constexpr float kApart = 110;
  // The conversion comes before the subtraction, so an empty list is harmless. Two prizes stand at
  // -55 and 55.
  float x = -kApart * (static_cast<float>(prizes_.size()) - 1) / 2;
  for (const auto& prize : prizes_) {
    QZGiftCell* cell = QZGiftCell::create(prize);
    cell->setIsPreview(false);
    cell->setScale(0);
    cell->runAction(act::scaleTo(.6f, kCardScale)->ease(ease::elasticOut()));
    lay(*cards_, {{cell, at(x, 4)}, {bright("获得 " + prize->getName(), 14, {255, 220, 70}), at(x, -32)}});
    x += kApart;
  }
}

// Used both after a draw and when the player gives up on a failed one. Either way it ends with the
// buttons.
void QZGameResultScene::putCardsAway() {
  levels().clearDiscardedCard();  // removed cards only cost points if a card is drawn
  ways_->removeAllChildren();
  cards_->removeAllChildren();
  showWays();
}

// --- Leaving

void QZGameResultScene::showWays() {
  // Null if there is no data for a next level, in which case neither the way on nor the way home
  // is offered.
  const auto* next = gameData().getData<QZSubLevelData>(result_.nextLevelId);
  // In levels that show how far the player has come, playing again begins a new run and costs another entry.
  const bool beginsAnew = !howFar_.empty() && !levels().canGoOnFightingInLevel(result_.subLevelId);
  const auto* last = gameData().getData<QZSubLevelData>(result_.subLevelId);
  // True only after a win that completes a level, when the next part belongs to another one. The
  // way home then takes the place of the way on, so the two are never shown together.
  const bool leadsHome = result_.won && next && last->level_id != next->level_id && isLessonInTown();
  const struct {
    Way tag;
    const char* title;
    bool isOpen;
  } rows[] = {{HOME, "btn_text_return_home.png", leadsHome},
              {NEXT, "btn_text_next_level.png", result_.won && next && !leadsHome},
              {AGAIN, beginsAnew ? "btn_text_challenge.png" : "btn_text_continue_challenge.png", result_.levelFlag},
              {BACK,
               levels().belongsToGuild(result_.subLevelId) ? "btn_text_return_guild_town.png"
                                                           : "btn_text_return_to_world_map.png",
               true}};
  if (!result_.won) {
    const Bag::Items better = findBetterGear();
    // Names the first better piece, and hints at others if there are more. In levels that show the
    // player's progress, that text is shown instead of this advice.
    const std::string advice = better.empty() ? "换上更好的装备，强化它，学习被动技能，再来一次！"
                                              : "背包里有更好的" + better[0]->getName() +
                                                    (better.size() > 1 ? "等装备" : "") + "，换上它再来一次！";
    lay(*cards_, {{bright(howFar_.empty() ? advice : howFar_, 13), at(0, 24)}});
    if (Node* offer = createPackOffer()) lay(*cards_, {{offer, at(0, -15).by(kCentre)}});
  }
  constexpr float kApart = 130;
  // The way back is always open, so the count is at least 1. Three open ways stand at -130, 0 and
  // 130.
  float x = -kApart * static_cast<float>(std::ranges::count_if(rows, [](auto& row) { return row.isOpen; }) - 1) / 2;
  for (const auto& row : rows) {
    if (!row.isOpen) continue;
    lay(*ways_,
        {{button(row.tag, "btn_common_green_l.png", row.title, {this, &QZGameResultScene::goOn}, {0, 3}), at(x, 0)}});
    x += kApart;
  }
}

void QZGameResultScene::goOn(Object* way) {
  const int tag = static_cast<Node*>(way)->getTag();
  if (tag == HOME) return game().setState(GameStates::STATE_TO_TOWN);
  if (tag == BACK) return game().setState(levels().getDestGameStateAfterLeaveLevel(result_.subLevelId));
  // Kept in a member, because the question below is answered later and its answers call `enter`
  // without a level.
  goesTo_ = tag == NEXT ? result_.nextLevelId : result_.subLevelId;
  // Empty if the player is experienced or has nothing better. In both cases the level is entered
  // without a question.
  const std::string better = isNovice() ? namesOf(findBetterGear()) : "";
  if (better.empty()) return enter();
  confirm("背包里有更好的装备：" + better + "。\n换上再出发吗？", {this, &QZGameResultScene::dressAndEnter}, 15,
          {this, &QZGameResultScene::enter});
}

void QZGameResultScene::dressAndEnter() {
  // Searches again, since the names in the question were only text. The loop keeps the list that
  // was found before the first piece is put on.
  for (const auto& piece : findBetterGear()) bag().equipItem(piece, true);
  enter();
}

void QZGameResultScene::enter() { levels().enterLevel(goesTo_, 1, levels().getPreferredLevelEnterMode(goesTo_)); }
