#pragma once
#include "Classes/features/guild/wars/war_member.h"
#include "Classes/ui/lists/list_table_cell.h"

/// A member's place in a team: his face with the sign of his path, his name and strength; or an empty place. While the
/// team is being thinned out, it shakes.
class QZGuildSnatchMemberCell final : public RecordCell<Ref<QZGuildSnatchWarMemberInfo>> {
 public:
  static constexpr float kHeight = 65;
  static constexpr Size kSize{58, kHeight};
  enum Element { FACE };

  QZ_PROPERTY(bool, getIsRemoving, setIsRemoving);
  /// He goes, and is no longer to be seen when the delegate hears of it.
  void pretendRemoveCell();

 private:
  void _updateInfo() override;

  Ref<QZSingleButton> face_;
};
