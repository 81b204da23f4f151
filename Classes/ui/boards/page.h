#pragma once
#include <functional>
#include <string>

#include "Classes/ui/boards/board_frame_layer.h"
#include "Classes/ui/layout/ask.h"

/// The page of a tab:
///   class BlessPage : public Page {
///     bool init() override { … lay(*this, …); return true; }
///     ui::Sent request() override { return guild().requestBless(); }
///     void updateContent() override { times_->setString(…); }
///   };
/// Each time it is shown, it sends its request and updates itself. The request of its board has been answered by then.
/// When it is hidden, it stops observing events and ignores replies: what must happen after a reply belongs into the
/// manager.
class Page : public Layer, public QZBoardTabContentProtocol {
 public:
  Page();
  bool hasColor() const override { return true; }

  QZBoardFrameLayer* getSuperBoardFrame() override { return board_; }
  void setSuperBoardFrame(QZBoardFrameLayer* board) override { board_ = board; }

  /// Sends the request, and updates the page after the reply.
  void renew();
  void onEnter() override;
  void onExit() override;

 protected:
  /// Override this if the page needs data from the server.
  virtual ui::Sent request() { return false; }

 private:
  Weak<QZBoardFrameLayer> board_;
};
