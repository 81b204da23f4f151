#pragma once
#include "Classes/app/scenes/stepwise_scene.h"
#include "Classes/features/guild/guild.h"
#include "Classes/ui/lists/scroll_view.h"

class QZGuildIslandBtn;

/// The map of the fifty highest-ranked guilds, with the first one at the top. From here the player can visit them.
class QZGuildMapScene : public StepwiseScene {
 public:
  static QZGuildMapScene* create() { return make<QZGuildMapScene>(); }
  void onEnter() override;
  void update(float) override;

 protected:
  std::vector<Step> loadingSteps() override;

  // --- For other maps with islands
  virtual float getSkyHeight() const;
  virtual void addIslands();
  virtual void addButtons();

  /// Adds an island. `place`: its position in the narrowest window.
  void addIsland(Node* island, Point place);
  void returnToTown(Object*);
  void showHelpPage(std::string_view title, std::string_view words);

 private:
  void addHero(int kind);
  void addSky();
  void touched(QZGuildInfo* guild);
  void showSeat(QZGuildInfo* guild);
  void showWar();
  void showNews(Object*);
  void showHelp(Object*);

  bool hasAnswered_ = false;  ///< an island has reacted to a touch in this frame
  Ref<QZScrollView> view_;
  Ref<Node> sky_;
  std::vector<Ref<QZGuildIslandBtn>> seats_;
  std::vector<Ref<Node>> clouds_;  // distant ones scroll more slowly
  std::vector<Ref<Node>> heroes_;  // one of each kind, to preload their pictures
};
