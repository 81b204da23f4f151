#pragma once
#include <functional>
#include <string>

#include "Classes/ui/boards/board_frame_layer.h"
#include "Classes/ui/layout/ask.h"

/// A page, which stands behind a tab of a board:
///   class BlessPage : public Page {
///     bool init() override { … lay(*this, …); return true; }
///     ui::Sent request() override { return guild().requestBless(); }
///     void updateContent() override { times_->setString(…); }
///   };
/// It asks and updates each time it comes in; its board's own question is answered by then. What it observes, it
/// forgets when it leaves. An answer that comes later is dropped: what must happen then stands in the manager.
class Page : public Layer, public QZBoardTabContentProtocol {
 public:
  Page();
  bool hasColor() const override { return true; }

  QZBoardFrameLayer* getSuperBoardFrame() override { return board_; }
  void setSuperBoardFrame(QZBoardFrameLayer* board) override { board_ = board; }

  /// Asks, and shows the answer.
  void renew();
  void onEnter() override;
  void onExit() override;

 protected:
  /// For what it shows, if it must ask.
  virtual ui::Sent request() { return false; }

 private:
  Weak<QZBoardFrameLayer> board_;
};
