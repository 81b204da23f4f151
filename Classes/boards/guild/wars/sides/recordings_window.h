#pragma once
#include "Classes/boards/guild/wars/sides/sides_window.h"
#include "Classes/features/guild/wars/fairy_island.h"
#include "Classes/ui/lists/record_list.h"

/// A recorded fight: both players, and who has won. If only one side had a player, there is no recording to watch.
class QZGuildSnatchWarVideoCell final : public RecordCell<QZGuildSnatchRecordVideoInfo> {
 public:
  static constexpr float kHeight = 56;
  static int idOf(const Record& video) { return video.recordingID; }

 private:
  void _updateInfo() override;
  Node* createPlayer(size_t side) const;
};

/// The report of a battle for an island. Its fights can be watched again. After a recording, the game returns to this
/// window.
class QZGuildSnatchWarVideoLayer final : public SidesWindow {
 public:
  /// The caller requests the fights first.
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

/// Requests a battle's fights, and opens the window over the board that `part` belongs to.
void showRecordings(Node& part, QZGuildSnatchRecordInfo* battle);
