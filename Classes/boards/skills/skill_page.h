#pragma once
#include "Classes/ui/boards/page.h"
#include "Classes/ui/lists/skill_table.h"

class CostLine;
class CurrencyRow;
class QZSingleButton;
class QZSkillManager;
class QZSkillObj;

/// Base class of the two skill pages. The right side has a strip with all skills, and the description, price and button
/// of the centred one. Subclasses add the left side and the texts. While a hired hero fights, the page shows that
/// hero's skills, and nothing can be learned.
class SkillPage : public Page, public QZSkillTableDelegate, public TableViewDelegate {
 public:
  void setSuperBoardFrame(QZBoardFrameLayer* board) override;
  virtual void setEnabled(bool enabled);
  void onEnter() override;
  void updateContent() override;
  void skillWillBeCentered(SkillFace* skill) override;
  void tableCellTouched(TableView*, TableViewCell* cell) override { centre(cell); }
  /// For tutorials: selects a skill that can be learned, and gives the player the spirit for it. Returns the rectangle
  /// of its button; empty if there is none.
  Rect offerSkill();
  Rect getStripBoxInWorld() const;

 protected:
  struct Look {
    int list;                ///< tag of the strip: 0: active skills, 1: passive ones
    std::string_view hint;   ///< text above the strip
    std::string_view lent;   ///< text in place of the button if the hero is hired
    Ref<Node> done;          ///< replaces the button once the highest grade is learned
    Ref<CurrencyRow> purse;  ///< currencies that learning costs
  };
  bool init(const Look& look);
  using Page::init;

  struct Said {
    std::string name, description;
    bool isDone = false;  ///< the highest grade is learned
  };
  virtual Said describe(const QZSkillObj& skill) const = 0;
  /// Called after each attempt to learn a skill.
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
  int centred_ = 0;  // id of the centred skill; 0: none
};
