#pragma once
#include <string_view>
#include <vector>

#include "engine/core/callback.h"
#include "engine/stage/node.h"

namespace engine {

class Label;

/// An item of a Menu. Any node can be its picture. For a state without a picture the normal one is shown, which also
/// gives the item its size. Adding a picture sets its anchor to (0, 0), the lower left corner.
class MenuItem : public Node {
 public:
  /// The argument is the item that was tapped.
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
  /// Does what a tap does. Can also be called by code.
  virtual void activate();

  bool isEnabled() const { return enabled_; }
  virtual void setEnabled(bool enabled);
  /// Whether the item is shown as pressed.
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

/// A text that can be tapped. It is enlarged while pressed.
class LabelItem : public MenuItem {
 public:
  static LabelItem* create(Label* label, Handler onTap = {}) { return make<LabelItem>(label, std::move(onTap)); }
  using MenuItem::init;
  bool init(Label* label, Handler onTap = {});

  Label* getLabel() const;
  void setString(std::string_view text);
  void setSelected(bool selected) override;
};

/// An item with several states. A tap selects the next state, then calls the handler. Each state is an item with its
/// own picture and user value.
class ToggleItem : public MenuItem {
 public:
  static ToggleItem* create(const std::vector<MenuItem*>& states, Handler onTap = {}) {
    return make<ToggleItem>(states, std::move(onTap));
  }
  using MenuItem::init;
  bool init(const std::vector<MenuItem*>& states, Handler onTap = {});

  int getSelectedIndex() const { return index_; }
  virtual void setSelectedIndex(int index);  ///< doesn't call the handler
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
