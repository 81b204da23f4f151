#pragma once
#include "Classes/boards/guild/buildings/building_show.h"
#include "Classes/ui/boards/page.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/lists/record_list.h"

/// The first page of a building's board: the building, and a row for each thing that it offers. A row's button sends a
/// request, usually after a question to the player. Afterwards the whole board is updated.
///   class HallPage final : public OffersPage<WayToBuild> {
///     int building() const override { return GUILD_HALL; }
///     std::vector<int> offers() override { return {1, 2, 3}; }
///     void tapped(WayToBuild* cell, int element) override { … deal([type] { return guildDeals().buildHall(type); }); }
///   };
template <class Cell>
class OffersPage : public Page {
 public:
  bool init() override {
    constexpr Size kList{240, 244};
    if (!Page::init()) return false;
    list_ = RecordList<Cell>::create(kList, "暂无内容");
    list_->onTap({this, &OffersPage::tapped});
    ui::lay(*this, {{QZGuildBuildingShow::create(building()), ui::at(14, 9).by(ui::kBottomLeft)},
                    {list_, ui::at(169, 9).by(ui::kBottomLeft)}});
    return true;
  }
  void updateContent() override { list_->show(offers()); }

 protected:
  virtual int building() const = 0;
  virtual std::vector<typename Cell::Record> offers() = 0;
  virtual void tapped(Cell* cell, int element) = 0;

  /// Sends a request and shows the waiting indicator. After the reply, updates the whole board.
  void deal(const std::function<ui::Sent()>& request) {
    ui::ask(*this, request, [this](const QZError*) { noticeSuperBoardToUpdateContent(); });
  }
  RecordList<Cell>& getList() const { return *list_; }

 private:
  Ref<RecordList<Cell>> list_;
};
