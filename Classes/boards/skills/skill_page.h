#pragma once
#include "Classes/ui/boards/page.h"
#include "Classes/ui/lists/skill_table.h"

class CostLine;
class CurrencyRow;
class QZSingleButton;
class QZSkillManager;
class QZSkillObj;

/// A page about one kind of skills. On the right it shows them all in a strip, and what the one in the middle does and
/// costs; there the player learns it. Kinds fill the left, and say what there is to read. While he has hired another
/// hero, he sees that one's skills, and learns nothing.
class SkillPage : public Page, public QZSkillTableDelegate, public TableViewDelegate {
 public:
  void setSuperBoardFrame(QZBoardFrameLayer* board) override;
  virtual void setEnabled(bool enabled);
  void onEnter() override;
  void updateContent() override;
  void skillWillBeCentered(SkillFace* skill) override;
  void tableCellTouched(TableView*, TableViewCell* cell) override { centre(cell); }
  /// For lessons: lays the cheapest one that he can learn into the middle, and the spirit for it into his bag. Answers
  /// where he learns it; nowhere if there is none.
  Rect offerSkill();
  Rect getStripBoxInWorld() const;

 protected:
  struct Look {
    int list;                ///< the strip's tag: 0 active skills, 1 passive ones
    std::string_view hint;   ///< above it
    std::string_view lent;   ///< in place of the button, for a hired hero
    Ref<Node> done;          ///< in place of the button, when there is nothing more to learn
    Ref<CurrencyRow> purse;  ///< what learning costs
  };
  bool init(const Look& look);
  using Page::init;

  struct Said {
    std::string name, description;
    bool isDone = false;  ///< nothing more to learn
  };
  virtual Said describe(const QZSkillObj& skill) const = 0;
  /// He has tried to.
  virtual void tried(bool /*learnt*/) {}
  static QZSkillManager& skills();
  static bool isLent();

 private:
  QZSingleButton* arrow(int way);
  void centre(const TableViewCell* cell, int away = 0);
  void learn(Object*);

  Ref<QZSkillTable> strip_;
  Ref<Label> name_, description_, lent_;
  Ref<Node> done_, price_;
  Ref<CostLine> spirit_, exploits_;
  Ref<CurrencyRow> purse_;
  Ref<QZSingleButton> learn_;
  int centred_ = 0;  // its id; 0 = none
};
