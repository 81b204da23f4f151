#pragma once
#include <string_view>
#include <vector>

#include "engine/core/callback.h"
#include "engine/stage/node.h"

namespace engine {

class Label;

/// A thing to tap in a Menu. Its looks may be any nodes; without a picture for a state it keeps the
/// normal one, whose size is also the item's. Pictures lie on its lower left corner by their own
/// anchors, (0, 0) at first.
class MenuItem : public Node {
 public:
  /// Gets the item that was tapped.
  using Handler = Callback<Object*>;

  static MenuItem* create(Node* normal, Node* selected = nullptr, Handler onTap = {}, Node* disabled = nullptr) {
    return make<MenuItem>(normal, selected, std::move(onTap), disabled);
  }
  MenuItem();
  bool init() override { return true; }
  bool init(Node* normal, Node* selected = nullptr, Handler onTap = {}, Node* disabled = nullptr);

  Node* getNormalImage() const { return normal_; }
  Node* getSelectedImage() const { return selectedImage_; }
  Node* getDisabledImage() const { return disabledImage_; }
  void setNormalImage(Node* image);
  void setSelectedImage(Node* image);
  void setDisabledImage(Node* image);

  void onTap(Handler handler) { handler_ = std::move(handler); }
  /// What a tap does. Code may do it too.
  virtual void activate();

  bool isEnabled() const { return enabled_; }
  virtual void setEnabled(bool enabled);
  /// Whether it looks pressed.
  bool isSelected() const { return selected_; }
  virtual void setSelected(bool selected);

  bool hasColor() const override { return true; }

 private:
  void replace(Ref<Node>& image, Node* by);
  void showState();

  Ref<Node> normal_, selectedImage_, disabledImage_;
  bool enabled_ = true, selected_ = false;
  Handler handler_;
};

/// A text to tap. It grows while it is pressed.
class LabelItem : public MenuItem {
 public:
  static LabelItem* create(Label* label, Handler onTap = {}) { return make<LabelItem>(label, std::move(onTap)); }
  using MenuItem::init;
  bool init(Label* label, Handler onTap = {});

  Label* getLabel() const;
  void setString(std::string_view text);
  void setSelected(bool selected) override;
};

/// An item that a tap takes from state to state before its handler hears of it. Each state is an
/// item with looks and a user value of its own.
class ToggleItem : public MenuItem {
 public:
  static ToggleItem* create(const std::vector<MenuItem*>& states, Handler onTap = {}) {
    return make<ToggleItem>(states, std::move(onTap));
  }
  using MenuItem::init;
  bool init(const std::vector<MenuItem*>& states, Handler onTap = {});

  int getSelectedIndex() const { return index_; }
  virtual void setSelectedIndex(int index);  ///< nobody is told
  MenuItem* getSelectedItem() const { return getItem(index_); }
  MenuItem* getItem(int index) const;

  void activate() override;
  void setEnabled(bool enabled) override;
  void setSelected(bool selected) override;

 private:
  std::vector<Ref<MenuItem>> states_;
  int index_ = 0;
};

}  // namespace engine
