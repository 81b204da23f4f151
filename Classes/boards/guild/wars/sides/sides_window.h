#pragma once
#include <string>

#include "Classes/features/guild/wars/war_member.h"
#include "Classes/ui/boards/full_board.h"

/// The base of the windows in which two guilds meet. It has a board between the guilds' flags, and the first fighters
/// of each guild beside it. Subclasses fill the board.
class SidesWindow : public FullBoard {
 protected:
  enum Side { LEFT, RIGHT };
  using FullBoard::init;
  bool init(std::string_view title);

  void showGuild(Side side, int level, const std::string& name);
  void showFighters(Side side, const QZGuildSnatchWarMemberInfo::List& members);
  /// Lets a member run to the middle. A member who isn't in view starts at the edge.
  void runToMiddle(Side side, const QZGuildSnatchWarMemberInfo& member);
  Node& getBoard() const { return *board_; }

 private:
  Node* createGround() override;
  static Node* createFighter(Side side, const Person& person, float above);

  Ref<Node> board_;
  struct {
    Ref<Node> plate, fighters;
  } sides_[2];
};
