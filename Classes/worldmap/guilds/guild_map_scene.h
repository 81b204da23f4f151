#pragma once
#include "Classes/app/scenes/stepwise_scene.h"
#include "Classes/features/guild/guild.h"
#include "Classes/ui/lists/scroll_view.h"

class QZGuildIslandBtn;

/// The sky in which all guilds live, the first at the top, each on its seat. From here one visits them.
class QZGuildMapScene : public StepwiseScene {
 public:
  static QZGuildMapScene* create() { return make<QZGuildMapScene>(); }
  void onEnter() override;
  void update(float) override;

 protected:
  std::vector<Step> loadingSteps() override;

  // --- What another map of islands does in its own way
  virtual float getSkyHeight() const;
  virtual void addIslands();
  virtual void addButtons();

  /// A row of the islands' places: those are meant for the narrowest window.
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

  bool hasAnswered_ = false;  ///< an island has answered the touch of this frame
  Ref<QZScrollView> view_;
  Ref<Node> sky_;
  std::vector<Ref<QZGuildIslandBtn>> seats_;
  std::vector<Ref<Node>> clouds_;  // the further away, the slower they pass
  std::vector<Ref<Node>> heroes_;  // one of each kind, so that nothing is read when two teams come face to face
};
