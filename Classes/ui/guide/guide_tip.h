#pragma once
#include <string_view>

#include "Classes/lib/game.h"
#include "Classes/lib/property.h"
#include "engine/text/label.h"

/// The guide himself, and what he says.
class QZGuideTip : public Node {
 public:
  /// What blinks below the text when it has been there long enough to be read.
  enum PAGE_DOWN_TOKEN_TYPE : unsigned { NO_TOKEN = 0, CONFIRM = 1, CONTINUE = 2, OPERATE = 3 };

  static QZGuideTip* create() { return make<QZGuideTip>(); }
  bool init() override;
  void onEnter() override;

  /// Without a text the tip hides.
  void setContentText(std::string_view text);
  /// It pops up there at once; a duration of 0 spares it that.
  void moveTo(Point place, float duration);
  void close();

  bool getIsReady() const { return ready_; }  ///< the text shows
  QZ_PROPERTY(PAGE_DOWN_TOKEN_TYPE, getPageDownTokenType, setPageDownTokenType);
  bool isPageDownTokenActive() const;
  void showToken(float);

 private:
  void popUp();
  void getReady();
  void showTokenSoon();
  Node* token() const;

  Ref<Label> text_;
  bool ready_ = false;
};
