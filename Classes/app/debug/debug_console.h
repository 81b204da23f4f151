#pragma once
#include "Classes/lib/game.h"
#include "engine/controls/edit_box.h"

class QZDebugNetShow;

/// A command line for developers, drawn over every scene. "D" opens it, "C" shows a table of all items. "N" shows the
/// server's replies, but so far nothing logs them.
class QZDebugConsole final : public Node, public EditBoxDelegate {
 public:
  /// Creates the table of all items. `boards/debug/item_layer.cpp` sets this function.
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
