#pragma once
#include <map>
#include <string>

#include "Classes/lib/property.h"
#include "Classes/ui/buttons/single_button.h"

class QZShieldLayer;
class QZSprite;

class QZCheckBoxListDelegate : public virtual Watchable {
 public:
  /// Called after a choice. The sender's tag is its id.
  virtual void selectBoxTouched(Object* sender) = 0;
};

/// Radio buttons in a row or a column, sorted by id.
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

  /// Replaces the choices. The mark stays in its position.
  void updateCheckBoxList(const Options& options);
  /// Chooses an entry as a tap does.
  void selectCheckBox(int index);
  void resetCheckBoxList() { selectCheckBox(0); }
  /// Lets touches pass through a shield to this list.
  void addUnshieldRegion(QZShieldLayer* shield);

 private:
  void selectBoxTouched(Object* sender);

  CHECKBOX_LIST_TYPE listType_ = CHECKBOX_LIST_TYPE_HORIZONTAL;
  std::vector<Ref<QZSingleButton>> buttons_;
  Ref<QZSprite> marker_;
};
