#pragma once
#include "Classes/lib/game.h"
#include "engine/stage/node.h"

class PromptBox;
class QZSingleButton;

/// A scroll with an announcement of the guild: the external one for all players, or the internal one for members.
/// Members who may change it see a pencil.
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
