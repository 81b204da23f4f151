#pragma once
#include "Classes/lib/game.h"
#include "engine/stage/node.h"

/// A row of dots, one for each page; the current one is bright.
class QZPageIndicator : public Node {
 public:
  static QZPageIndicator* createWithPageCounts(int count) {
    return makeWith<QZPageIndicator>([&](auto& dots) { return dots.initWithPageCounts(count); });
  }
  virtual bool initWithPageCounts(int count);

  int getTotalPageCounts() const { return static_cast<int>(getChildren().size()); }
  virtual void setTotalPageCounts(int count);
  int getCurrentPageIndex() const { return current_; }
  virtual void setCurrentPageIndex(int index);

 private:
  int current_ = 0;
};
