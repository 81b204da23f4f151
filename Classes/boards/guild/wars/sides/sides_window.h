#pragma once
#include <string>

#include "Classes/features/guild/wars/war_member.h"
#include "Classes/ui/boards/full_board.h"

/// Two guilds face to face: a board between their flags, and the first who fight for each beside it. Subclasses say
/// what the board shows.
class SidesWindow : public FullBoard {
 protected:
  enum Side { LEFT, RIGHT };
  using FullBoard::init;
  bool init(std::string_view title);

  void showGuild(Side side, int level, const std::string& name);
  void showFighters(Side side, const QZGuildSnatchWarMemberInfo::List& members);
  /// He runs to the middle; who isn't among the first comes from the rim.
  void sendForth(Side side, const QZGuildSnatchWarMemberInfo& member);
  Node& getBoard() const { return *board_; }

 private:
  Node* createGround() override;
  static Node* createFighter(Side side, const Person& person, float above);

  Ref<Node> board_;
  struct {
    Ref<Node> plate, fighters;
  } sides_[2];
};
