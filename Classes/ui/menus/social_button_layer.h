#pragma once
#include <vector>

#include "Classes/ui/boards/board_kinds.h"
#include "Classes/ui/buttons/single_button.h"
#include "engine/core/callback.h"
#include "engine/stage/layer.h"

/// A button on a light that turns slowly.
class QZSingleButtonShineWrapper : public Node {
 public:
  static constexpr float kSide = 50;
  static QZSingleButtonShineWrapper* create(QZSingleButton* button) { return make<QZSingleButtonShineWrapper>(button); }
  using Node::init;
  bool init(QZSingleButton* button);
};

/// The towns' bar at the upper rim: what there is to do today, a button for each board that is open to the player.
class QZSocialButtonLayer : public Layer {
 public:
  static QZSocialButtonLayer* create() { return make<QZSocialButtonLayer>(); }
  bool init() override;

  /// Gets a BOARD_ENUM.
  void setButtonTouchedCallback(Callback<int> touched) { touched_ = std::move(touched); }
  QZSingleButton* getButtonByTag(int board) const;  ///< null when it isn't there
  void setEnabled(bool enabled);
  /// Lays it anew: an event may have ended, the last letter been read.
  void refresh();

 private:
  QZSingleButton* createButton(int board, const char* sign);

  std::vector<Ref<QZSingleButton>> buttons_;
  Callback<int> touched_;
  bool enabled_ = true;
};
