#pragma once
#include <string_view>

#include "Classes/lib/game.h"
#include "Classes/lib/property.h"
#include "engine/text/label.h"

/// The tutorial character and its text.
class QZGuideTip : public Node {
 public:
  /// The sign that blinks below the text after there was enough time to read it.
  enum PAGE_DOWN_TOKEN_TYPE : unsigned { NO_TOKEN = 0, CONFIRM = 1, CONTINUE = 2, OPERATE = 3 };

  static QZGuideTip* create() { return make<QZGuideTip>(); }
  bool init() override;
  void onEnter() override;

  /// An empty text hides the box.
  void setContentText(std::string_view text);
  /// Moves the box, which pops up there. With a duration of 0, it appears without an animation. Other durations make no
  /// difference.
  void moveTo(Point place, float duration);
  void close();

  bool getIsReady() const { return ready_; }  ///< whether the text is visible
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
