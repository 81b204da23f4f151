#pragma once
#include <concepts>

#include "Classes/ui/layout/ask.h"
#include "Classes/ui/lists/column_cell.h"
#include "Classes/ui/lists/record_list.h"
#include "Classes/ui/windows/alert_frame_layer.h"

template <class Cell>
class RecordWindow;

/// The text below a list: a constant, or the result of a function that is called each time the list is shown.
struct FootLine {
  FootLine(const char* words = "") : say([words] { return std::string(words); }) {}
  template <std::invocable Say>
  FootLine(Say say) : say(std::move(say)) {}
  std::function<std::string()> say;
};

/// Describes a window with a list:
///   const ListWindow<ColumnCell<QZHireLogInfo>> kHireLog{
///       .title = "title_hire_log.png",
///       .columns = {{"雇佣角色", 60, [](const QZHireLogInfo& log) { return log.name; }}, …},
///       .records = [] { return hires().getHireLog(); },
///       .none = "暂无雇佣记录",
///       .footer = "只记录最近20条信息"};
///   showOver(*this, RecordWindow<ColumnCell<QZHireLogInfo>>::create(kHireLog));
template <class Cell>
struct ListWindow {
  using Record = typename Cell::Record;

  std::string_view title;  ///< the name of a picture
  std::vector<Column<Record>> columns = {};
  std::function<std::vector<Record>()> records;  ///< returns the current records
  std::function<ui::Sent()> asks = nullptr;      ///< sends the request for the records when the window opens
  void (*tapped)(RecordWindow<Cell>& window, Cell& row, int element) = nullptr;  ///< called for a button in a row
  std::string_view none = {};
  FootLine footer = {};
  int footLines = 1;            ///< the maximum number of lines
  std::string_view sheet = {};  ///< a sprite sheet that only this window needs
  Size frame{420, 260};
};

/// The title and the text below the list.
class ListFrame : public QZAlertFrameLayer {
 protected:
  bool initWithTitle(Size frame, std::string_view title, int footLines);
  Size getListSize() const;
  void setFooter(const std::string& words) { footer_->setString(words); }
  void addCaption(std::string_view caption, float x);
  void place(RecordTable& list);

 private:
  float foot_ = 0;  // the height of the area below the list
  Ref<Node> captions_;
  Ref<Label> footer_;
};

template <class Cell>
class RecordWindow : public ListFrame {
 public:
  /// Stores a pointer to `kind`: it must be a constant.
  static RecordWindow* create(const ListWindow<Cell>& kind) { return make<RecordWindow>(kind); }
  using ListFrame::init;
  bool init(const ListWindow<Cell>& kind) {
    kind_ = &kind;
    if (!initWithTitle(kind.frame, kind.title, kind.footLines)) return false;
    for (const auto& column : kind.columns) addCaption(column.caption, column.x);
    list_ = RecordList<Cell>::create(getListSize(), kind.none);
    if constexpr (requires(Cell & cell) { cell.setColumns(kind.columns); })
      list_->onNewCell([&kind](Cell& cell) { cell.setColumns(kind.columns); });
    list_->onTap({this, &RecordWindow::tapped});
    place(*list_);
    setFooter(kind.footer.say());
    return true;
  }

  /// Shows the current records.
  void update() {
    list_->show(kind_->records());
    setFooter(kind_->footer.say());
  }
  /// Sends the request again, and shows the records after the reply.
  void renew() {
    ui::ask(
        *this, [this] { return kind_->asks ? kind_->asks() : ui::Sent(false); },
        [this](const QZError* error) {
          if (!ui::showError(error)) update();
        },
        ui::IfNothingSent::callNow);
  }
  void onEnter() override {
    ListFrame::onEnter();
    renew();
  }
  RecordList<Cell>& getList() const { return *list_; }

 protected:
  void loadLayerResources() override {
    if (!kind_->sheet.empty()) loadResources(kind_->sheet);
  }

 private:
  void tapped(Cell* row, int element) {
    if (kind_->tapped) kind_->tapped(*this, *row, element);
  }

  const ListWindow<Cell>* kind_ = nullptr;
  Ref<RecordList<Cell>> list_;
};
