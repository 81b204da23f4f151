#pragma once
#include <string>
#include <vector>

#include "Classes/lib/game.h"
#include "engine/stage/layer.h"

namespace engine {
class Label;
class ScrollView;
}  // namespace engine

/// Shows the server's logged replies over the game, one at a time.
class QZDebugNetShow final : public ColorLayer {
 public:
  static QZDebugNetShow* create() { return make<QZDebugNetShow>(); }
  bool init() override;

  int getIdxShowing() const { return index_; }
  void setIdxShowing(int index) { index_ = index; }
  void showNetByIndex(int& index);
  void showString(const std::string& text);

 private:
  void _buttonTouched(Object* sender);

  int index_ = -1;
  Ref<ScrollView> view_;
  std::vector<Ref<Label>> labels_;  // several for a long text
};
