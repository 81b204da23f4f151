#pragma once
#include <functional>
#include <string_view>
#include <vector>

#include "Classes/lib/game.h"
#include "engine/stage/node.h"

class Pet;
class QZPercentBar;
namespace engine {
class Label;
}

/// A pet's value and its maximum: a caption such as "生命资质", and a bar with "12/30".
struct ValueBar {
  std::string_view caption;
  std::function<float(const Pet&)> value, highest;
  std::string_view front = "lab_exp_top_ver2.png";
};

/// Bars for several values, one below the other:
///   bars_ = ValueBars::create(ValueBars::kQualifications);
///   bars_->show(pet);
class ValueBars : public Node {
 public:
  static const std::vector<ValueBar> kQualifications;

  static ValueBars* create(const std::vector<ValueBar>& rows, float width = 178, float caption = 58) {
    return make<ValueBars>(rows, width, caption);
  }
  using Node::init;
  bool init(const std::vector<ValueBar>& rows, float width, float caption);

  void show(const Pet* pet);  ///< null = "????" in all bars

 private:
  struct Shown {
    ValueBar row;
    Ref<QZPercentBar> bar;
    Ref<Label> words;
  };
  std::vector<Shown> rows_;
};
