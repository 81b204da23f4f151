#pragma once
#include "Classes/boards/chat/chat_bar.h"
#include "Classes/ui/boards/tab_navigation_layer.h"
#include "Classes/ui/lists/record_list.h"
#include "Classes/ui/windows/alert_frame_layer.h"

/// A message in the chat's list. Tapping a name or an item in it opens a menu or a window.
class QZChatContentCell : public RecordCell<Ref<QZChatMsg>> {
 public:
  enum Element : int { NAME, ITEM, GUILD };
  static float heightFor(const Ref<QZChatMsg>& message);
  Node* getTouchedLabel() const { return touched_; }

 protected:
  void _updateInfo() override;

 private:
  MenuItem::Handler reports(Element element);

  Weak<Node> touched_;
};

/// The chat window. The first tab has all messages except those of the guild, the others have private and guild
/// messages. Below them is the bar to write a message.
class QZChatBoardLayer final : public QZAlertFrameLayer, public QZTabNavigationDelegate {
 public:
  static QZChatBoardLayer* create() { return make<QZChatBoardLayer>(); }
  bool init() override;
  void onEnter() override;

  void chatTo(Person& person);
  void tabClicked(unsigned index) override;
  bool touchBegan(Touch* touch) override;

 protected:
  void loadLayerResources() override { loadResources("interface/layers/layer_chat_board/layer_chat_board.plist"); }
  Node* createFrameNodeWithFrameSize(Size) override { return ui::picture("chat_bg.png"); }
  void doLayout() override;
  void windowHasBeenRemoved() override;

 private:
  void update();
  void touched(QZChatContentCell* cell, int element);
  void describe(const QZChatMsg& message, const Node& label);

  Ref<QZTabNavigationLayer> tabs_;
  Ref<RecordList<QZChatContentCell>> list_;
  Ref<QZChatBar> bar_;
};

/// Opens the chat over `board`, with `person` as the recipient.
void chatTo(Node& board, Person& person);
