#pragma once
#include "Classes/lib/property.h"
#include "Classes/ui/windows/alert_frame_layer.h"
#include "Classes/ui/windows/wnd_layer_delegate.h"

class QZScrollView;

/// What the game's makers have to tell, over the town or the world map: QZGlobalManager::showCallBoard opens it. The
/// server sends the text when the player signs in.
class QZCallBoard : public QZAlertFrameLayer {
 public:
  static QZCallBoard* create() {
    return makeWith<QZCallBoard>([](QZCallBoard& board) { return board.initWithPaper(); });
  }

  /// From its first line on.
  void updateAnnouncement(const std::string& words);
  QZ_PROPERTY(Weak<QZWndLayerDelegate>, getWndDelegate, setWndDelegate);

  void onEnter() override;

 protected:
  void loadLayerResources() override;
  Node* createFrameNodeWithFrameSize(Size size) override;
  void doLayout() override;
  void windowWillBeRemoved() override;
  void windowHasBeenRemoved() override;

 private:
  bool initWithPaper();

  Ref<Label> words_;
  Ref<QZScrollView> view_;
};
