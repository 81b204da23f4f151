#pragma once
#include <vector>

#include "Classes/lib/event.h"
#include "Classes/town/npc_obj.h"
#include "Classes/town/town_layer.h"
#include "Classes/ui/boards/board_kinds.h"

namespace engine {
class Label;
}
class QZScale9Sprite;

/// Posted when the hero has reached a character. The character's tag is its board, a BOARD_ENUM.
inline constexpr Event<TownNPC> QZ_EVENT_NPC_SHOW_BOARD{"NPC_SHOW_BOARD"};
inline constexpr Event<> QZ_EVENT_ROLE_MOVE_TO_PORTAL{"ROLE_MOVE_TO_PORTAL"};

/// The home town: its characters, their speech bubbles, and the two gates to the world.
class QZHomeTownLayer : public QZTownLayer {
 public:
  static QZHomeTownLayer* createWithLevelData(const QZLevelData* level);
  bool initWithLevelData(const QZLevelData* level);

  TownNPC* getNPCById(unsigned id) const;          ///< null for an unknown id
  Point getNPCPosInMapByID(unsigned id) const;     ///< (0, 0) for an unknown id
  Point getNPCPosInWorldById(unsigned id) const;   ///< centre of the character
  Point getPosByPosFlag(int flag) const override;  ///< in front of a character
  void updateMissionMark();

  void handleRoleReachDestination() override;
  void onEnter() override;

  void hush();  ///< closes the open speech bubble
  /// Shows the character's usual text.
  void showDialogBoxByNPC(TownNPC* npc);

 protected:
  bool aimAt(Point place, Point& goal) override;

 private:
  void addPeople();
  TownNPC* getNPCTouched(Point place) const;
  TownNPC* getNPCCloseToRole() const;
  void showDialogBox(float);

  std::vector<Ref<TownNPC>> people_;
  Weak<TownNPC> touchedNPC_, lastSpeaker_;
  bool portalTouched_ = false;
  Ref<Node> dialogBox_;
  Ref<QZScale9Sprite> dialogGround_;
  Ref<Label> dialog_;
};
