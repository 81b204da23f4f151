#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "Classes/lib/game.h"
#include "engine/stage/node.h"

class QZGameLayer;

/// A number or a sign that appears over a fighter, shows itself and is gone. Put it where it shall begin.
class QZTokenNode : public Node {
 public:
  enum TOKEN_STYLE { STAY, RISE_AND_FADE, POP_AND_FADE };

  /// Null without the font; and all tokens, while nothing is on stage.
  static QZTokenNode* createWithStyleAndAniString(TOKEN_STYLE style, float duration, const std::string& text,
                                                  std::string_view fontFile);
  /// Several frames play, so many times.
  static QZTokenNode* createWithStyleAndAniFrameNames(TOKEN_STYLE style, float duration,
                                                      const std::vector<std::string>& frameNames, unsigned loops = 1);
  bool init(Node* content, Action* presentation);
  void onEnter() override;
  float getWidth() const { return content_->getContentSize().width; }
  Rect getPlace() const;  ///< that of what it shows, now

 private:
  void presentationDidFinished() { removeFromParent(); }

  Ref<Node> content_;
  Ref<Action> presentation_;
};

/// In front of everybody. Where no map is on show, nothing is.
void showTokenOnMap(QZTokenNode* token, QZGameLayer* layer, Point position);
/// The same, above the numbers that are still there: 27 and 27 would read 2727.
void showNumberOnMap(QZTokenNode* number, QZGameLayer* layer, Point position);

// --- The tokens of the game

inline constexpr std::string_view ROLE_HP_DECREASE_FNT = "fonts/font_3_purple.fnt",
                                  ROLE_HP_INCREASE_FNT = "fonts/font_3_green.fnt",
                                  ROLE_MP_INCREASE_FNT = "fonts/font_3_cyan.fnt",
                                  ROLE_MP_DECREASE_FNT = "fonts/font_3_lyons.fnt",
                                  DAMAGE_CRITICAL_FNT = "fonts/font_3_crimson.fnt",
                                  DAMAGE_FNT = "fonts/font_3_orange.fnt";

/// These fonts; the other pictures lie in the sheets "spark" and "tip".
void preloadTokens();
QZTokenNode* _tokenNumber(int number, std::string_view font);
QZTokenNode* _tokenDamageOnRole(int number);
QZTokenNode* _tokenIncreaseHPOnRole(int number);
QZTokenNode* _tokenIncreaseMPOnRole(int number);
QZTokenNode* _tokenDecreaseMPOnRole(int number);
QZTokenNode* _tokenDamageOnEnemy(int number, bool critical);
QZTokenNode* _tokenSpark(int kind);
QZTokenNode* _tokenLevelUp();
QZTokenNode* _tokenMiss();
