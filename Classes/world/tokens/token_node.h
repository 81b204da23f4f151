#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "Classes/lib/game.h"
#include "engine/stage/node.h"

class QZGameLayer;

/// A number or sign that appears over a fighter and disappears after a moment. Its position is where it starts.
class QZTokenNode : public Node {
 public:
  enum TOKEN_STYLE { STAY, RISE_AND_FADE, POP_AND_FADE };

  /// Returns null if the font is missing, or if no scene is running.
  static QZTokenNode* createWithStyleAndAniString(TOKEN_STYLE style, float duration, const std::string& text,
                                                  std::string_view fontFile);
  /// Plays the frames `loops` times. Returns null if there are none, or if no scene is running.
  static QZTokenNode* createWithStyleAndAniFrameNames(TOKEN_STYLE style, float duration,
                                                      const std::vector<std::string>& frameNames, unsigned loops = 1);
  bool init(Node* content, Action* presentation);
  void onEnter() override;
  float getWidth() const { return content_->getContentSize().width; }
  Rect getPlace() const;  ///< box of the number or sign, in the parent's coordinates

 private:
  void presentationDidFinished() { removeFromParent(); }

  Ref<Node> content_;
  Ref<Action> presentation_;
};

/// Adds a token in front of all fighters, if the map is visible.
void showTokenOnMap(QZTokenNode* token, QZGameLayer* layer, Point position);
/// Adds a number above those that are still visible there. Otherwise, 27 and 27 would read 2727.
void showNumberOnMap(QZTokenNode* number, QZGameLayer* layer, Point position);

// --- Numbers and signs

inline constexpr std::string_view ROLE_HP_DECREASE_FNT = "fonts/font_3_purple.fnt",
                                  ROLE_HP_INCREASE_FNT = "fonts/font_3_green.fnt",
                                  ROLE_MP_INCREASE_FNT = "fonts/font_3_cyan.fnt",
                                  ROLE_MP_DECREASE_FNT = "fonts/font_3_lyons.fnt",
                                  DAMAGE_CRITICAL_FNT = "fonts/font_3_crimson.fnt",
                                  DAMAGE_FNT = "fonts/font_3_orange.fnt";

/// Loads the fonts above. The signs are in the sheets "spark" and "tip".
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
