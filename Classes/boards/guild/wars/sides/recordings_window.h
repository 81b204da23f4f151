#pragma once
#include "Classes/boards/guild/wars/sides/sides_window.h"
#include "Classes/features/guild/wars/fairy_island.h"
#include "Classes/ui/lists/record_list.h"

/// A recorded fight: who has met whom, and who has won. Where only one has come there is nothing to see.
class QZGuildSnatchWarVideoCell final : public RecordCell<QZGuildSnatchRecordVideoInfo> {
 public:
  static constexpr float kHeight = 56;
  static int idOf(const Record& video) { return video.recordingID; }

 private:
  void _updateInfo() override;
  Node* createPlayer(size_t side) const;
};

/// The report of a battle for an island: its fights, which can be watched again. After one he is back here.
class QZGuildSnatchWarVideoLayer final : public SidesWindow {
 public:
  /// Its fights have been asked for.
  static QZGuildSnatchWarVideoLayer* create(QZGuildSnatchRecordInfo* battle) {
    return make<QZGuildSnatchWarVideoLayer>(battle);
  }
  using SidesWindow::init;
  bool init(QZGuildSnatchRecordInfo* battle);

 private:
  void chooseFirst();
  void play(Object*);
  void showMeeting(const QZGuildSnatchRecordVideoInfo& video);

  Ref<QZGuildSnatchRecordInfo> battle_;
  Ref<RecordList<QZGuildSnatchWarVideoCell>> list_;
  Ref<QZSingleButton> play_;
};

/// Asks for them, and opens the window over the board that `part` belongs to.
void showRecordings(Node& part, QZGuildSnatchRecordInfo* battle);
