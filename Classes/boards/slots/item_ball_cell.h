#pragma once
#include "Classes/items/item.h"
#include "engine/controls/control.h"
#include "engine/core/callback.h"

/// A ball with an item: a material or the result of a recipe. It can be used in lists.
class QZItemBallCell : public Control {
 public:
  enum BALL_TYPE : int { LIGHT_BLUE, BLUE, YELLOW };

  static QZItemBallCell* create(BALL_TYPE type) { return make<QZItemBallCell>(type); }
  using Control::init;
  bool init(BALL_TYPE type);

  /// The argument is the tapped cell.
  void setButtonCallBack(Callback<QZItemBallCell*> tapped) { tapped_ = std::move(tapped); }

  QZItem* getData() const { return item_; }
  void setData(QZItem* item);

  // --- Labels and marks
  /// red if `owned` is less than `needed`
  void setItemAmountInfo(long long owned, long long needed, bool visible = true);
  void setLockVisible(bool visible);
  bool getIsLockVisible() const;
  void setMaskVisible(bool visible);  ///< drawn pale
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
