#pragma once
#include "Classes/lib/game.h"
#include "engine/controls/edit_box.h"

class QZDebugNetShow;

/// A developer's line for commands, drawn over every scene: "D" opens it, "C" shows the table of all items, "N" a page
/// for the server's replies, which nobody keeps so far.
class QZDebugConsole final : public Node, public EditBoxDelegate {
 public:
  /// The room that has that table enters it here.
  static inline Node* (*createDebugLayer)() = nullptr;

  static QZDebugConsole* create() { return make<QZDebugConsole>(); }
  bool init() override;

  void _showNetworkJson(bool show, int index);
  void _showDebugLayer(bool show);

  void visit(Canvas& canvas) override;
  void editBoxReturn(EditBox* box) override;

 private:
  void _buttonTouched(Object* sender);

  Ref<EditBox> editBox_;
  Ref<Node> tools_;
  Ref<QZDebugNetShow> netShow_;
  Ref<Node> debugLayer_;
};
