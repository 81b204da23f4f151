#pragma once
#include "Classes/features/guild/wars/war_member.h"
#include "Classes/ui/lists/list_table_cell.h"

/// A place in a team: the member's face, taoism badge, name and power. It may be empty. While members can be removed,
/// the face shakes.
class QZGuildSnatchMemberCell final : public RecordCell<Ref<QZGuildSnatchWarMemberInfo>> {
 public:
  static constexpr float kHeight = 65;
  static constexpr Size kSize{58, kHeight};
  enum Element { FACE };

  QZ_PROPERTY(bool, getIsRemoving, setIsRemoving);
  /// Fades the member out, then notifies the delegate.
  void pretendRemoveCell();

 private:
  void _updateInfo() override;

  Ref<QZSingleButton> face_;
};
