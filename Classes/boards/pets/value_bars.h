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

/// How far a pet has come with something: "生命资质" and a bar that reads "12/30".
struct ValueBar {
  std::string_view caption;
  std::function<float(const Pet&)> value, highest;
  std::string_view front = "lab_exp_top_ver2.png";
};

/// Such bars, one below the other.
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

  void show(const Pet* pet);  ///< null: "????"

 private:
  struct Shown {
    ValueBar row;
    Ref<QZPercentBar> bar;
    Ref<Label> words;
  };
  std::vector<Shown> rows_;
};
