#pragma once
#include <string_view>

#include "Classes/lib/game.h"
#include "engine/stage/node.h"

namespace engine {
class Label;
class ProgressBar;
class Sprite;
}  // namespace engine

/// A progress bar with a star at its end and a line of text above. It moves smoothly to each new value.
class LoadingBar : public Node {
 public:
  static LoadingBar* create() { return make<LoadingBar>(); }
  bool init() override;

  void setPercentage(float percent);  ///< 100 is shown at once, because the next scene may follow in the next frame
  void setText(std::string_view text);
  void update(float seconds) override;

 private:
  void show(float percent);

  float wanted_ = 0;
  Ref<ProgressBar> bar_;
  Ref<Sprite> star_;
  Ref<Label> text_;
};
