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
};

/// Such bars, one below the other.
///   bars_ = ValueBars::create(ValueBars::kQualifications);
///   bars_->show(pet);
class ValueBars : public Node {
 public:
  static const std::vector<ValueBar> kQualifications;

  static ValueBars* create(const std::vector<ValueBar>& rows, float width = 178) {
    return make<ValueBars>(rows, width);
  }
  using Node::init;
  bool init(const std::vector<ValueBar>& rows, float width);

  void show(const Pet* pet);  ///< null: "????"

 private:
  struct Shown {
    ValueBar row;
    Ref<QZPercentBar> bar;
    Ref<Label> words;
  };
  std::vector<Shown> rows_;
};
