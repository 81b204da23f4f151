/*
 * Builds the short-lived numbers and signs that appear over fighters and puts them on the map. A
 * create function wraps a label or sprite in a token together with a timed action. Entering the
 * scene starts that action on the content, and its last step removes the token from its parent.
 * Creation can return null, which both show functions accept, so a result can be passed straight
 * on. Numbers are also remembered in a static list of weak references, so that a new one can be
 * moved clear of those still visible.
 */
#include "Classes/world/tokens/token_node.h"

#include "Classes/app/global_manager.h"
#include "Classes/pictures/sprite.h"
#include "Classes/world/map/game_layer.h"
#include "engine/motion/actions.h"
#include "engine/motion/animation.h"
#include "engine/stage/director.h"
#include "engine/text/bitmap_font.h"
#include "engine/text/bitmap_label.h"

namespace {

constexpr float kFade = .2f;

/// Returns whether a scene is running. Fights without a screen need no pictures.
bool isSceneRunning() { return director().getRunningScene() != nullptr; }

/// Returns the action for this style, or null if `seconds` is 0.
Action* styled(QZTokenNode::TOKEN_STYLE style, float seconds, Node& content) {
  // _tokenSpark passes 0, so its frame animation alone decides how long it stays.
  if (seconds <= 0) return nullptr;
  // The fade is part of the total: .5 seconds give .3 before the fade and .2 for it. A duration
  // must be longer than kFade, or this value turns negative.
  const float before = seconds - kFade;
  switch (style) {
    case QZTokenNode::RISE_AND_FADE:
      return act::together({act::moveBy(seconds, {0, 32}), act::sequence({act::wait(before), act::fadeOut(kFade)})});
    case QZTokenNode::POP_AND_FADE:
      // Starts enlarged and shrinks to normal size in the first fifth of the time before the fade.
      // For .7 seconds, the steps take .1 + .4 + .2.
      content.setScale(1.5f);
      return act::sequence({act::scaleTo(before * .2f, 1), act::wait(before * .8f), act::fadeOut(kFade)});
    default:
      return act::wait(seconds);
  }
}

/// Reports a missing font, but only every tenth time: each hit would show the message.
void reportMissingFont(std::string_view font) {
  // One counter serves all fonts, so the message appears for the 1st, 11th and 21st failure,
  // whichever font is missing.
  static unsigned missing = 0;
  if (missing++ % 10 == 0) game().showGameTip("资源文件丢失(" + std::string(font) + ")");
}

}  // namespace

QZTokenNode* QZTokenNode::createWithStyleAndAniString(TOKEN_STYLE style, float duration, const std::string& text,
                                                      std::string_view fontFile) {
  if (!isSceneRunning()) return nullptr;
  auto* label = BitmapLabel::create(text, fontFile);
  if (!label) {
    reportMissingFont(fontFile);
    return nullptr;
  }
  return make<QZTokenNode>(label, styled(style, duration, *label));
}

QZTokenNode* QZTokenNode::createWithStyleAndAniFrameNames(TOKEN_STYLE style, float duration,
                                                          const std::vector<std::string>& frameNames, unsigned loops) {
  constexpr float kFrame = .1f;
  if (frameNames.empty() || !isSceneRunning()) return nullptr;
  // The first frame gives the sprite its picture at once. A single name therefore needs no
  // animation, and `frames` stays null.
  auto* sprite = QZSprite::createWithSpriteFrameName(frameNames.front());
  Action* frames = nullptr;
  if (frameNames.size() > 1) {
    // A loop count of 0 is treated as 1. Names without a loaded frame are skipped below, which
    // shortens the animation.
    auto* animation = Animation::create({}, kFrame, std::max(loops, 1u));
    for (const auto& name : frameNames)
      if (SpriteFrame* frame = spriteFrames().find(name)) animation->addFrame(frame);
    frames = act::animate(animation);
  }
  return make<QZTokenNode>(sprite, act::together({frames, styled(style, duration, *sprite)}));
}

bool QZTokenNode::init(Node* content, Action* presentation) {
  content_ = content;
  // The removal is chained behind the presentation, so a token disappears by itself and callers
  // needn't keep or remove it.
  presentation_ = act::sequence({presentation, act::call({this, &QZTokenNode::presentationDidFinished})});
  addChild(content);
  return Node::init();
}

void QZTokenNode::onEnter() {
  Node::onEnter();
  // The action moves the content inside the token, not the token itself. The token's own position
  // stays where the caller put it.
  content_->runAction(presentation_);
}

Rect QZTokenNode::getPlace() const {
  // The content's box is relative to the token, so adding the token's position gives parent
  // coordinates. The box follows a number as it rises.
  const Rect box = content_->getBoundingBox();
  return {box.origin + getPosition(), box.size};
}

void showTokenOnMap(QZTokenNode* token, QZGameLayer* layer, Point position) {
  constexpr int kNumbers = 800;
  if (!token || !layer || !layer->isRunning()) return;
  token->setPosition(position);
  layer->addGameNodeToMap(token, kNumbers);
}

void showNumberOnMap(QZTokenNode* number, QZGameLayer* layer, Point position) {
  constexpr float kGap = 1, kHighest = 60;  // a higher number would seem to belong to another fighter
  static std::vector<Weak<QZTokenNode>> shown;
  if (!number) return;
  // This must come before the search below, which uses the weak references without checking them.
  // It also drops a number that was recorded but never added to a map.
  std::erase_if(shown, [](const auto& other) { return !other || !other->getParent(); });
  number->setPosition(position);
  const auto hidden = [&] {
    return std::ranges::find_if(shown, [&](auto& other) { return other->getPlace().intersects(number->getPlace()); });
  };
  for (auto other = hidden(); other != shown.end(); other = hidden()) {
    // Puts the lower edge kGap above the other's upper edge. If both boxes span 95 to 105, the
    // number moves up by 105 + 1 - 95 = 11. An overlap thus raises it by at least about kGap, so
    // the loop comes to an end.
    const float up = (*other)->getPlace().maxY() + kGap - number->getPlace().minY();
    number->setPosition(number->getPosition() + Point{0, up});
    // The test follows the move, so the last step can pass the limit: steps of 11 stop at 66. The
    // number is shown there even if it still overlaps another.
    if (number->getPosition().y - position.y > kHighest) break;
  }
  showTokenOnMap(number, layer, number->getPosition());
  shown.emplace_back(number);
}

// --- Numbers and signs

namespace {

QZTokenNode* sign(const char* frame) {
  constexpr float kSign = 1;
  return QZTokenNode::createWithStyleAndAniFrameNames(QZTokenNode::RISE_AND_FADE, kSign, {frame});
}

}  // namespace

void preloadTokens() {
  // A font used by a new kind of number must be added here too, or it won't be preloaded.
  for (const auto font : {ROLE_HP_DECREASE_FNT, ROLE_HP_INCREASE_FNT, ROLE_MP_INCREASE_FNT, ROLE_MP_DECREASE_FNT,
                          DAMAGE_CRITICAL_FNT, DAMAGE_FNT})
    BitmapFont::load(font);
}

QZTokenNode* _tokenNumber(int number, std::string_view font) {
  constexpr float kNumber = .5f;
  return QZTokenNode::createWithStyleAndAniString(QZTokenNode::RISE_AND_FADE, kNumber, std::to_string(number), font);
}
QZTokenNode* _tokenDamageOnRole(int number) { return _tokenNumber(number, ROLE_HP_DECREASE_FNT); }
QZTokenNode* _tokenIncreaseHPOnRole(int number) { return _tokenNumber(number, ROLE_HP_INCREASE_FNT); }
QZTokenNode* _tokenIncreaseMPOnRole(int number) { return _tokenNumber(number, ROLE_MP_INCREASE_FNT); }
QZTokenNode* _tokenDecreaseMPOnRole(int number) { return _tokenNumber(number, ROLE_MP_DECREASE_FNT); }
QZTokenNode* _tokenDamageOnEnemy(int number, bool critical) {
  return _tokenNumber(number, critical ? DAMAGE_CRITICAL_FNT : DAMAGE_FNT);
}
QZTokenNode* _tokenSpark(int kind) {
  std::vector<std::string> frames;
  for (const char* frame : {"_0.png", "_1.png", "_2.png", "_3.png"})
    frames.push_back("spark_" + std::to_string(kind) + frame);
  // Four frames of .1 seconds keep the spark visible for .4 seconds. For kind 2 they are
  // spark_2_0.png to spark_2_3.png.
  return QZTokenNode::createWithStyleAndAniFrameNames(QZTokenNode::STAY, 0, frames);
}
QZTokenNode* _tokenLevelUp() { return sign("tip_level_up.png"); }
QZTokenNode* _tokenMiss() { return sign("tip_miss.png"); }
