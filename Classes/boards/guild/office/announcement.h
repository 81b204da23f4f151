#pragma once
#include "Classes/lib/game.h"
#include "engine/stage/node.h"

class PromptBox;
class QZSingleButton;

/// What the guild says of itself, on a scroll: to everybody, or to its members. Who may change it has a pencil for
/// that.
class GuildAnnouncement final : public Node {
 public:
  enum Kind { EXTERNAL, INTERNAL };
  static GuildAnnouncement* create(Kind kind) { return make<GuildAnnouncement>(kind); }
  using Node::init;
  bool init(Kind kind);
  void updateContent();

 private:
  void typed(const std::string& text);

  Kind kind_ = EXTERNAL;
  Ref<PromptBox> box_;
  Ref<QZSingleButton> pencil_;
};
