#pragma once
#include <vector>

#include "Classes/items/stores/store_item.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/lists/record_list.h"

/// The base of the rows in a shop's list, which have several goods side by side. Subclasses define how many, and how
/// each of them looks:
///   struct QZTimeLimitedListCell : GoodsRow<2> {
///     static constexpr float kHeight = 85;
///     Node* show(const QZStoreItem& goods, int place) override;  // its button has the place as its tag
///   };
///   list_ = RecordList<QZTimeLimitedListCell>::create(kList);
///   list_->show(QZTimeLimitedListCell::rowsOf(timeLimitedStore().getGoods()));
///   void SalePage::buy(QZTimeLimitedListCell* row, int place) { row->goodsAt(place) … }
template <int kPlaces>
class GoodsRow : public RecordCell<std::vector<Ref<QZStoreItem>>> {
 public:
  using Goods = std::vector<Ref<QZStoreItem>>;

  static std::vector<Goods> rowsOf(const Goods& all) {
    std::vector<Goods> rows;
    for (const auto& goods : all) {
      if (rows.empty() || rows.back().size() == kPlaces) rows.emplace_back();
      rows.back().push_back(goods);
    }
    return rows;
  }
  const Ref<QZStoreItem>& goodsAt(int place) const { return getData()[static_cast<size_t>(place)]; }

 protected:
  virtual Node* show(const QZStoreItem& goods, int place) = 0;

  void _updateInfo() override {
    ui::replaceChild(*this, shown_, Node::create(), ui::at(0, 0));
    shown_->setContentSize(getContentSize());
    const float step = getContentSize().width / kPlaces;
    for (int place = 0; place < static_cast<int>(getData().size()); ++place)
      ui::lay(*shown_, {{show(*goodsAt(place), place),
                         ui::at(ui::kLeft, (static_cast<float>(place) + .5f) * step).by(ui::kCentre)}});
  }

 private:
  Ref<Node> shown_;
};
