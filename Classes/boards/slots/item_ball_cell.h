#pragma once
#include "Classes/items/item.h"
#include "engine/controls/control.h"
#include "engine/core/callback.h"

/// A ball with an item on it: a place in a recipe, or what one makes. It may stand in a list.
class QZItemBallCell : public Control {
 public:
  enum BALL_TYPE : int { LIGHT_BLUE, BLUE, YELLOW };

  static QZItemBallCell* create(BALL_TYPE type) { return make<QZItemBallCell>(type); }
  using Control::init;
  bool init(BALL_TYPE type);

  /// A tap hands over the cell.
  void setButtonCallBack(Callback<QZItemBallCell*> tapped) { tapped_ = std::move(tapped); }

  QZItem* getData() const { return item_; }
  void setData(QZItem* item);

  // --- What else stands on it and beneath
  void setItemAmountInfo(long long owned, long long needed, bool visible = true);  ///< red when there are too few
  void setLockVisible(bool visible);
  bool getIsLockVisible() const;
  void setMaskVisible(bool visible);  ///< pale
  void showBallTip(std::string_view words, bool visible = true);
  void setBottomRedTip(std::string_view words);

 protected:
  void showPressed(Node& part, bool pressed) override;
  void tapped(Node& part) override;

 private:
  void show(int part, bool shown, const char* frame);

  Ref<QZItem> item_;
  Callback<QZItemBallCell*> tapped_;
};
