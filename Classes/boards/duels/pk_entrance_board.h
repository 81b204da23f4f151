#pragma once
#include "Classes/ui/windows/alert_frame_layer.h"

/// A way to fight other players, a button of the board that lists them. Who has one enters it in his own file:
///   const PKEntrance duels({.place = PKEntrance::DUELS, .title = "btn_text_pk.png", .enter = [](Node& board) { … }});
class PKEntrance {
 public:
  enum Place { DECLARED_WAR, DUELS, ONLINE_DUELS, ISLANDS, GUILD_WAR };  ///< from the top down

  struct Row {
    Place place;
    const char* title;
    int level = 1;                ///< from which it is open
    const char* locked = "";      ///< what he reads until then, with %d for the level
    void (*enter)(Node& board);   ///< another scene, or a board over this one
    bool (*isShown)() = nullptr;  ///< none = always
    bool hasNews = false;         ///< if there is a red point on this board, it is for this one
    const char* trial = "";       ///< it is being tried out, and that stands below
  };
  explicit PKEntrance(const Row& row) { all().emplace(row.place, row); }
  static std::map<Place, Row>& all();
};

/// Where the player chooses how to fight other players.
class QZPKEntranceBoardLayer final : public QZAlertFrameLayer {
 public:
  static QZPKEntranceBoardLayer* create() { return make<QZPKEntranceBoardLayer>(); }
  bool init() override;

 private:
  void loadLayerResources() override;
  void enter(const PKEntrance::Row& way);
};
