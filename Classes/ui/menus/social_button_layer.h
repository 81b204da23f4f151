#pragma once
#include <vector>

#include "Classes/ui/boards/board_kinds.h"
#include "Classes/ui/buttons/single_button.h"
#include "engine/core/callback.h"
#include "engine/stage/layer.h"

/// A button in front of slowly turning rays.
class QZSingleButtonShineWrapper : public Node {
 public:
  static constexpr float kSide = 50;
  static QZSingleButtonShineWrapper* create(QZSingleButton* button) { return make<QZSingleButtonShineWrapper>(button); }
  using Node::init;
  bool init(QZSingleButton* button);
};

/// The button bar at the top of towns. It only has buttons for boards that are open to the player.
class QZSocialButtonLayer : public Layer {
 public:
  static QZSocialButtonLayer* create() { return make<QZSocialButtonLayer>(); }
  bool init() override;

  /// The callback gets a BOARD_ENUM.
  void setButtonTouchedCallback(Callback<int> touched) { touched_ = std::move(touched); }
  QZSingleButton* getButtonByTag(int board) const;  ///< null if it isn't shown
  void setEnabled(bool enabled);
  /// Creates the buttons again, for example after an event has ended or the last letter was deleted.
  void refresh();

 private:
  QZSingleButton* createButton(int board, const char* sign);

  std::vector<Ref<QZSingleButton>> buttons_;
  Callback<int> touched_;
  bool enabled_ = true;
};
