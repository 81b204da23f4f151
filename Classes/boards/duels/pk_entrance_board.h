#pragma once
#include "Classes/ui/windows/alert_frame_layer.h"

/// A kind of fight against other players, with a button on the board that lists them all. The file that implements the
/// fight registers it:
///   const PKEntrance duels({.place = PKEntrance::DUELS, .title = "btn_text_pk.png", .enter = [](Node& board) { … }});
class PKEntrance {
 public:
  enum Place { DECLARED_WAR, DUELS, ONLINE_DUELS, ISLANDS, GUILD_WAR };  ///< order of the buttons, from the top

  struct Row {
    Place place;
    const char* title;
    int level = 1;                ///< minimum level of the hero
    const char* locked = "";      ///< tip for heroes below that level, with %d for the level
    void (*enter)(Node& board);   ///< opens another scene, or a board over this one
    bool (*isShown)() = nullptr;  ///< null = always
    bool hasNews = false;         ///< whether this button shows the red point of BOARD_PK
    const char* trial = "";       ///< note below the button while this fight is being tested, empty = none
  };
  explicit PKEntrance(const Row& row) { all().emplace(row.place, row); }
  static std::map<Place, Row>& all();
};

/// The list of fights against other players.
class QZPKEntranceBoardLayer final : public QZAlertFrameLayer {
 public:
  static QZPKEntranceBoardLayer* create() { return make<QZPKEntranceBoardLayer>(); }
  bool init() override;

 private:
  void loadLayerResources() override;
  void enter(const PKEntrance::Row& way);
};
