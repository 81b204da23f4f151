#pragma once
#include <map>
#include <string>

#include "Classes/lib/property.h"
#include "Classes/ui/buttons/single_button.h"

class QZShieldLayer;
class QZSprite;

class QZCheckBoxListDelegate : public virtual Watchable {
 public:
  /// The sender's tag is the choice's id.
  virtual void selectBoxTouched(Object* sender) = 0;
};

/// Radio buttons: choices of which one counts, in a row or a column, by rising id.
///   QZCheckBoxList::create({{0, "需要官员审核"}, {1, "无需官员审核"}}, QZCheckBoxList::CHECKBOX_LIST_TYPE_VERTICAL);
class QZCheckBoxList : public Node {
 public:
  enum CHECKBOX_LIST_TYPE : int { CHECKBOX_LIST_TYPE_HORIZONTAL, CHECKBOX_LIST_TYPE_VERTICAL };
  using Options = std::map<int, std::string>;

  static QZCheckBoxList* create(CHECKBOX_LIST_TYPE type) { return create({}, type); }
  static QZCheckBoxList* create(const Options& options, CHECKBOX_LIST_TYPE type) {
    return make<QZCheckBoxList>(options, type);
  }
  using Node::init;
  bool init(const Options& options, CHECKBOX_LIST_TYPE type);

  CHECKBOX_LIST_TYPE getListType() const { return listType_; }
  QZ_PROPERTY(Weak<QZCheckBoxListDelegate>, getDelegate, setDelegate);

  /// The mark stays where it is.
  void updateCheckBoxList(const Options& options);
  /// As if it had been tapped.
  void selectCheckBox(int index);
  void resetCheckBoxList() { selectCheckBox(0); }
  /// For boards with a shield over the place where the list stands.
  void addUnshieldRegion(QZShieldLayer* shield);

 private:
  void selectBoxTouched(Object* sender);

  CHECKBOX_LIST_TYPE listType_ = CHECKBOX_LIST_TYPE_HORIZONTAL;
  std::vector<Ref<QZSingleButton>> buttons_;
  Ref<QZSprite> marker_;
};
